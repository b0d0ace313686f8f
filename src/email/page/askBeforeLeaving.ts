import { onBeforeRouteLeave } from 'vue-router'
import { notTwice } from '@/platform/notTwice'
import { confirmAlert, noOrYes } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { root } from '@/session/root'
import type { Loading } from '@/ui/lists/useLoaded'

interface Form {
  isUnsaved(): boolean
  /** Forgets what was kept for a reload. */
  settle?(): void
}

const askToDiscard = notTwice(() => {
  const { action, confirmAlert: questions } = langDoc.eCommunication.message.previewModal
  return confirmAlert(questions.exit.title, questions.exit.body, noOrYes(action.cancel, action.yes))
})

/** Asks before a dialog closes with unsaved changes, and answers whether it may close. */
export async function mayClose({ isUnsaved, settle }: Form): Promise<boolean> {
  if (isUnsaved() && !(await askToDiscard())) return false
  settle?.()
  return true
}

/** The controller of a page with a form. */
export interface FormController extends Form {
  saved: Loading
  leave(): unknown
}

/** Asks before the user leaves a page with unsaved changes. */
export function askBeforeLeaving(form: Form) {
  onBeforeRouteLeave(() => {
    // A user whose session has expired comes back to the form after signing in.
    if (!root.userSignedIn || !form.isUnsaved()) return true
    // "Back" has cleared this already, and the user may stay.
    root.pageModal = true
    return mayClose(form)
  })
}
