/*
 * Turns the number of a refusal into a popup. Reason 1 has its own heading and a text filled with
 * the person's name and the app's title; the others come from a table, and an unknown number gets
 * the general error text.
 */
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { root } from '@/session/root'
import { fullName } from '@/session/UserData'
import { fillText } from '@/texts/fillText'
import type { DelegateAnswer, DelegateRequest } from '../DelegationService'

/** Explains why a person can't become a delegate. */
export function showDelegationError(
  { error, domains = [] }: DelegateAnswer,
  delegate: Pick<DelegateRequest, 'firstName' | 'lastName'>,
) {
  const texts = langDoc.delegationCtrl
  if (String(error) === '1') {
    const values = { '[firstname lastname]': fullName(delegate), '[title]': root.appTitle }
    return showAlert(fillText(texts.hasOwnDelegate, values, 'first'), undefined, texts.hasOwnDelegateHeading)
  }
  // For 3, the domains are joined with commas; without domains, `trim` removes the space left at
  // the end.
  const reasons: Record<string, string> = {
    2: texts.belongsToSelf,
    3: `${texts.emailNotAllowed} ${domains.join(', ')}`.trim(),
    4: texts.notInSystem,
    5: texts.delegateDeactivated,
    6: texts.delegateSuperPublisher,
  }
  return showAlert(reasons[String(error)] ?? texts.error)
}
