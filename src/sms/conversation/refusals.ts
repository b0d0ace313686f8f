import { markup } from '@/platform/markup'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { getViolations, getViolationsDisplay, type Reviewed } from '@/ui/errors/violations'

export const tellOptedOut = () => showAlert(langDoc.sms.optout_cmd, undefined, langDoc.sms.optOutConfirmTitle)

export const tellUnasked = () => showAlert(langDoc.sms.first_optin_msg, undefined, langDoc.sms.notSent)

export const tellUnreviewed = () => showAlert(langDoc.sms.compError, undefined, langDoc.sms.notSent)

export function tellViolations(answer: Reviewed) {
  const body = markup`${langDoc.sms.compRejected}<br><br>${getViolationsDisplay(getViolations(answer), true)}`
  return showAlert(body, undefined, langDoc.sms.notSent)
}
