/*
 * Asks before a delegation is removed, naming the person by full name and address.
 */
import { confirmAlert, noOrYes } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import type { DelegationLink } from '@/session/types/DelegationLink'
import { fullName } from '@/session/UserData'

/** The address tells people with the same name apart. */
export const personWithAddress = (person: DelegationLink) => `${fullName(person)} (${person.email})`

export function confirmRemoval(person: DelegationLink, texts: typeof langDoc.delegationCtrl.removingOwner) {
  const { cancel, yes } = langDoc.eCommunication.message.previewModal.action
  // The texts are trimmed because `join` supplies the spaces around the name, whether or not a
  // translation has its own.
  const what = [texts.body1.trim(), personWithAddress(person), texts.body2.trim()].join(' ')
  return confirmAlert(texts.title, `${what}\n\n${texts.body3}`, noOrYes(cancel, yes, 'button-danger'))
}
