/*
 * Turns a refused or unusable text into wording for the user. The two checks on typed input show
 * nothing themselves: they return a title and body, or undefined when the input passes. Showing an
 * alert is left to the function that also names the recipient. All wording is read from langDoc at
 * call time.
 */
import { markup } from '@/platform/markup'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import type { PopupText } from '@/session/popups'
import { fillText } from '@/texts/fillText'
import { getViolations, getViolationsDisplay, type Reviewed } from '@/ui/errors/violations'
import { formatNumber } from '@/ui/format/texts'
import { digitsOf, titleOf } from '../numbers'
import { MOST_CHARACTERS, type SmsContact } from '../records'

/** Says why a text wasn't sent, and names its recipient: the user may look at another conversation by now. */
export const tellRefusal = (contact: SmsContact, why: PopupText) =>
  showAlert(why, undefined, fillText(langDoc.sms.notSent, { '[name]': titleOf(contact) }))

export const violationsIn = (answer: Reviewed) =>
  markup`${langDoc.sms.compRejected}<br><br>${getViolationsDisplay(getViolations(answer), true)}`

const MOST_DIGITS = 15

/** What is wrong with a typed number, if anything. */
export function numberProblem(typed: string): { title: string; body: string } | undefined {
  const { infoFormatErrBody, infoFormatErrTitle, infoMissingErrBody, infoMissingErrTitle } = langDoc.sms
  const { numMissingErrBody, numMissingErrTitle } = langDoc.sms
  if (!typed.trim()) return { title: infoMissingErrTitle, body: infoMissingErrBody }
  // Letters are tested before the format, so "555a" gets the missing-number wording, not the
  // format one.
  if (/[a-z]/i.test(typed)) return { title: numMissingErrTitle, body: numMissingErrBody }
  const many = digitsOf(typed).length
  // The character test alone would let "+()" through, hence the count too; exactly 15 digits still
  // pass.
  if (/[^\d()+ -]/.test(typed) || many === 0 || many > MOST_DIGITS)
    return { title: infoFormatErrTitle, body: infoFormatErrBody }
  return undefined
}

export function textProblem(message: string): { title: string; body: string } | undefined {
  const { msgEmptyErrBody, msgEmptyErrTitle, tooLongBody, tooLongTitle } = langDoc.sms
  if (!message.trim()) return { title: msgEmptyErrTitle, body: msgEmptyErrBody }
  // The length is that of the untrimmed text in UTF-16 units: outer spaces count, and many emoji
  // count as two or more.
  if (message.length <= MOST_CHARACTERS) return undefined
  const numbers = { '[most]': formatNumber(MOST_CHARACTERS), '[count]': formatNumber(message.length) }
  return { title: tooLongTitle, body: fillText(tooLongBody, numbers) }
}
