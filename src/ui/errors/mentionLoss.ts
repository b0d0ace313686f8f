import { connected, isConnected, offline } from '@/platform/connection/connection'
import { langDoc } from '@/session/LangService'
import * as snackBar from '../messages/snackBar'

/** Why something hasn't arrived. */
export const explainLoss = () => (offline.value ? langDoc.service.offline : langDoc.service.technicalIssue)

const READ_WITHIN = 6000
let shownAt = 0

/** The page itself says so, in the place of what was lost. */
export const noteShown = () => void (shownAt = Date.now())

/** Says so in passing. However many things fail, it is said once. */
export async function mentionLoss() {
  await isConnected()
  if (Date.now() - shownAt < READ_WITHIN) return
  const message = explainLoss()
  void snackBar.show({ message, time: READ_WITHIN })
  await connected()
  if (message === langDoc.service.offline && snackBar.raised.value?.message === message) snackBar.hide()
}
