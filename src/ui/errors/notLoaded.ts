import { whenConnected, isConnected, offline } from '@/platform/connection/connection'
import { langDoc } from '@/session/LangService'
import * as snackBar from '../messages/snackBar'

export const whyNotLoaded = () => (offline.value ? langDoc.service.offline : langDoc.service.technicalIssue)

const SHOWN_FOR = 6000
let toldAt = 0

/** `TryAgain` has just appeared on the page: nothing else repeats that something hasn't loaded. */
export const noteTold = () => void (toldAt = Date.now())
export const wasToldSince = (moment: number) => toldAt >= moment

/** Tells in a snack bar that something hasn't loaded. */
export async function tellNotLoaded() {
  await isConnected()
  if (wasToldSince(Date.now() - SHOWN_FOR)) return
  const bar = { message: whyNotLoaded(), time: SHOWN_FOR }
  void snackBar.show(bar)
  if (!offline.value) return
  await whenConnected()
  snackBar.hide(bar)
}
