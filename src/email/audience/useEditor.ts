/*
 * Unsaved changes are found by comparing the entries as JSON text with the text taken at the start
 * or at the last save. The question before a reload and the callers both rely on that one text. A
 * deletion asks first, then sends, and leaves the same way as a save does.
 */
import { notTwice } from '@/platform/notTwice'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { showToast } from '@/ui/messages/toasts'
import type { Saved } from '../ECommunicationData'
import { askBeforeReload } from '../page/askBeforeLeaving'

interface DeletionTexts {
  delete: { confirm: string }
  feedback: { delete: { success: string; failed: string } }
}

/** How the editors of contacts and lists are left. `written` is what one changes there. */
export function useEditor(written: () => unknown, leave: () => unknown) {
  const now = () => JSON.stringify(written())
  let saved = now()
  const isUnsaved = () => now() !== saved
  const noteSaved = () => (saved = now())
  askBeforeReload(isUnsaved)

  function leaveWith(words: string) {
    showToast(words, { kind: 'success' })
    // Comes before `leave`, so that `isUnsaved` answers false while the page is being left.
    noteSaved()
    return leave()
  }

  const remove = notTwice(async (title: string, texts: DeletionTexts, act: () => Promise<Saved | undefined>) => {
    const { cancel, yes } = langDoc.eCommunication.contact.action
    if (!(await confirmAlert(title, texts.delete.confirm, noOrYes(cancel, yes, 'button-danger')))) return
    const answer = await whileLoading(act)
    // Without an answer the user stays on the page, with the entries as they are.
    if (!answer) return
    if (!answer.success) return showAlert(texts.feedback.delete.failed)
    await leaveWith(texts.feedback.delete.success)
  })

  return { isUnsaved, noteSaved, leaveWith, remove }
}
