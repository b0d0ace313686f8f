import { confirmAlert, noOrYes } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { sameRecipients } from '../comparing'
import type { RecipientIds } from '../ECommunicationData'

interface Plan extends RecipientIds {
  /** The time, the words, or whether it is active. */
  rest: unknown[]
}

const isSame = (a: Plan, b: Plan) => sameRecipients(a, b) && JSON.stringify(a.rest) === JSON.stringify(b.rest)

/** Notices when a planned e-mail or a series was changed on another page while this one was open. */
export function useVersions() {
  /** As this page has loaded or sent it. */
  const own: Plan[] = []
  const note = (plan: Plan) => void own.push(plan)

  /** Lets the user decide whether their version replaces the one that the server has `now`. */
  async function mayReplace(now?: Plan): Promise<boolean> {
    if (!now || own.some(plan => isSame(plan, now))) return true
    const { title, question } = langDoc.eCommunication.message.changedElsewhere
    const answers = noOrYes(langDoc.controller.btnCancel, langDoc.shareTools.replace)
    return !!(await confirmAlert(title, question, answers))
  }

  return { note, mayReplace }
}
