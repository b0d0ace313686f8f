import { useEventListener } from '@vueuse/core'
import { onBeforeRouteLeave } from 'vue-router'
import { notTwice } from '@/platform/notTwice'
import { confirmAlert, noOrYes } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { root } from '@/session/root'

const askToDiscard = notTwice(() => {
  const { action, confirmAlert: questions } = langDoc.eCommunication.message.previewModal
  return confirmAlert(questions.exit.title, questions.exit.body, noOrYes(action.cancel, action.yes))
})

/** Asks before a dialog closes with unsaved changes, and answers whether it may close. */
export const mayClose = async (isUnsaved: () => boolean) => !isUnsaved() || !!(await askToDiscard())

/** Asks before the user leaves a page with unsaved changes. */
export function askBeforeLeaving(isUnsaved: () => boolean) {
  onBeforeRouteLeave(async () => {
    if (!root.userSignedIn || !isUnsaved()) return true
    // "Back" has cleared this already, and the user may stay.
    root.pageModal = true
    return !!(await askToDiscard())
  })
}

/** Has the browser ask before a reload. Only for changes that would be lost. */
export const askBeforeReload = (isUnsaved: () => boolean) =>
  useEventListener('beforeunload', event => root.userSignedIn && isUnsaved() && event.preventDefault())
