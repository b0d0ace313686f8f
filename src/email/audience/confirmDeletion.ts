/*
 * Asks before a deletion, carries it out behind the loader and reports the result. A refusal by
 * the user, a missing answer and a failure all give false, so callers go on only after a success.
 */
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { showToast } from '@/ui/messages/toasts'
import type { Saved } from '../ECommunicationData'

interface Texts {
  title: string
  question: string
  feedback: { success: string; failed: string }
}

/** Deletes a contact or a list if the user agrees, and answers whether it is gone. */
export async function confirmDeletion({ title, question, feedback }: Texts, act: () => Promise<Saved | undefined>) {
  const { cancel, yes } = langDoc.eCommunication.contact.action
  if (!(await confirmAlert(title, question, noOrYes(cancel, yes, 'button-danger')))) return false
  const answer = await whileLoading(act)
  if (!answer) return false
  if (answer.success) showToast(feedback.success, { kind: 'success' })
  else void showAlert(feedback.failed)
  return !!answer.success
}
