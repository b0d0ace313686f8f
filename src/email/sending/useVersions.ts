import { confirmAlert, noOrYes } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { sameRecipients } from '../comparing'
import type { RecipientIds } from '../ECommunicationData'

interface Plan extends RecipientIds {
  /** The time, the words, or whether it is active. */
  rest: unknown[]
}

const isSame = (a: Plan, b: Plan) => sameRecipients(a, b) && JSON.stringify(a.rest) === JSON.stringify(b.rest)

/**
 * Notices when a planned e-mail or a series was changed on another page while this one was open. `read` answers what the
 * server has: null without a plan, nothing when it can't be read. `showOther` gives up the user's version.
 */
export function useVersions(read: () => Promise<Plan | null | undefined>, showOther: () => void) {
  /** As this page has loaded or sent it. */
  const own: Plan[] = []
  const note = (plan: Plan) => void own.push(plan)

  /** Lets the user decide whether their version replaces the one of another page. */
  async function mayReplace(): Promise<boolean> {
    const now = await whileLoading(read)
    if (now === undefined) return false
    if (!now || own.some(plan => isSame(plan, now))) return true
    const { title, question } = langDoc.eCommunication.message.changedElsewhere
    const answers = noOrYes(langDoc.controller.btnCancel, langDoc.shareTools.replace)
    if (await confirmAlert(title, question, answers)) return true
    showOther()
    return false
  }

  return { note, mayReplace }
}
