import { whenConnected, isConnected, offline } from '@/platform/connection/connection'
import { langDoc } from '@/session/LangService'
import * as snackBar from '../messages/snackBar'

export const whyNotLoaded = () => (offline.value ? langDoc.service.offline : langDoc.service.technicalIssue)

const SHOWN_FOR = 6000
let toldAt = 0

/** `NotLoaded` has just told the user on the page itself: no snack bar repeats it. */
export const noteTold = () => void (toldAt = Date.now())

/** Tells in a snack bar that something hasn't loaded. */
export async function tellNotLoaded() {
  await isConnected()
  if (Date.now() - toldAt < SHOWN_FOR) return
  const bar = { message: whyNotLoaded(), time: SHOWN_FOR }
  void snackBar.show(bar)
  if (!offline.value) return
  await whenConnected()
  snackBar.hide(bar)
}
