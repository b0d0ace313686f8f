import { markup } from '@/platform/markup'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import type { PopupText } from '@/session/popups'
import { fillText } from '@/texts/fillText'
import { getViolations, getViolationsDisplay, type Reviewed } from '@/ui/errors/violations'
import { titleOf } from '../numbers'
import type { SmsContact } from '../records'

/** Says why a text wasn't sent, and names its recipient: the user may look at another conversation by now. */
export const tellRefusal = (contact: SmsContact, why: PopupText) =>
  showAlert(why, undefined, fillText(langDoc.sms.notSent, { '[name]': titleOf(contact) }))

export const violationsIn = (answer: Reviewed) =>
  markup`${langDoc.sms.compRejected}<br><br>${getViolationsDisplay(getViolations(answer), true)}`
