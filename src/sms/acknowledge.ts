import { confirmAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { root } from '@/session/root'
import { user } from '@/session/UserData'
import { fillText } from '@/texts/fillText'
import { confirmedOptOutMsg } from './smsServices'

/** Everybody agrees once to what texting is for; until then they are asked on each visit. */
export async function acknowledge() {
  const { entTools } = user.settings
  if (!entTools || entTools.confirmedOptOutMsgOn) return
  const { optOutConfirmBody, optOutConfirmBtn, optOutConfirmTitle } = langDoc.sms
  const body = fillText(optOutConfirmBody, { '[title]': root.appTitle })
  const buttons = [{ text: optOutConfirmBtn, type: 'button-primary' as const, value: true }]
  if (!(await confirmAlert(optOutConfirmTitle, body, buttons))) return
  entTools.confirmedOptOutMsgOn = new Date().toISOString()
  void confirmedOptOutMsg()
}
