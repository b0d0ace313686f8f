/*
 * Makes sure that the user has agreed to the rules of texting, and notes it in their settings so
 * that later calls answer at once.
 */
import { confirmAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { root } from '@/session/root'
import { user } from '@/session/UserData'
import { fillText } from '@/texts/fillText'
import { confirmedOptOutMsg } from './smsServices'

/**
 * Users without `entTools` count as having agreed, so `acknowledge` gets past this check only
 * where `entTools` exists.
 */
export const hasAcknowledged = () => !user.settings.entTools || !!user.settings.entTools.confirmedOptOutMsgOn

/** Asks the user, once ever, to agree to the rules of texting. Answers whether they agreed. */
export async function acknowledge(): Promise<boolean> {
  if (hasAcknowledged()) return true
  const { optOutConfirmBody, optOutConfirmBtn, optOutConfirmTitle } = langDoc.sms
  const body = fillText(optOutConfirmBody, { '[title]': root.appTitle })
  const buttons = [{ text: optOutConfirmBtn, type: 'button-primary' as const, value: true }]
  if (!(await confirmAlert(optOutConfirmTitle, body, buttons))) return false
  // Set here first, without waiting for the server: the next text doesn't ask again.
  user.settings.entTools!.confirmedOptOutMsgOn = new Date().toISOString()
  void confirmedOptOutMsg()
  return true
}
