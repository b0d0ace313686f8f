import { useEventListener } from '@vueuse/core'
import { onBeforeRouteLeave } from 'vue-router'
import { notTwice } from '@/platform/notTwice'
import { confirmAlert, noOrYes } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { root } from '@/session/root'

/** Whether what isn't saved may be given up. */
export const askToDiscard = notTwice(() => {
  const { contact, message } = langDoc.eCommunication
  const { title, body } = message.previewModal.confirmAlert.exit
  return confirmAlert(title, body, noOrYes(contact.action.cancel, contact.action.yes))
})

/** Asks before a page is left on which something was written or chosen that isn't saved. */
export function askBeforeLeaving(isUnsaved: () => boolean) {
  onBeforeRouteLeave(async () => {
    if (!root.userSignedIn || !isUnsaved()) return true
    // The way back took the page for left.
    root.pageModal = true
    return !!(await askToDiscard())
  })
}

/** Has the browser ask before it reloads what wouldn't outlive that. */
export const askBeforeReload = (isUnsaved: () => boolean) =>
  useEventListener('beforeunload', event => root.userSignedIn && isUnsaved() && event.preventDefault())
