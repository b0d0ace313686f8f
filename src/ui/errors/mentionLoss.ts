import { connected, isConnected, offline } from '@/platform/connection/connection'
import { langDoc } from '@/session/LangService'
import * as snackBar from '../messages/snackBar'

/** Why something hasn't arrived. */
export const explainLoss = () => (offline.value ? langDoc.service.offline : langDoc.service.technicalIssue)

const READ_WITHIN = 6000

/** Says so in passing. However many things fail, it is said once. */
export async function mentionLoss() {
  await isConnected()
  const message = explainLoss()
  void snackBar.show({ message, time: READ_WITHIN })
  await connected()
  if (message === langDoc.service.offline && snackBar.raised.value?.message === message) snackBar.hide()
}
