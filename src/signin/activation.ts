import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import type { EnterpriseAnswer } from './joining/membership'

/**
 * Has somebody open the link that an organisation has sent them. Answers what the server says to that, or nothing when
 * they give up.
 */
export async function waitForActivation(confirm: () => Promise<EnterpriseAnswer | null | undefined>) {
  const { activeAccountTitle, activeAccountMsg, btnCancel } = langDoc.controller
  const buttons = noOrYes(btnCancel, langDoc.intro.activate)
  while (await confirmAlert(activeAccountTitle, activeAccountMsg, buttons)) {
    const answer = await whileLoading(confirm)
    if (answer?.entValid || answer?.redirect) return answer
    if (answer !== undefined) await showAlert(answer?.message || langDoc.service.technicalIssue)
    if (answer && answer.errorCode !== 1) return undefined
  }
  return undefined
}
