import { onScopeDispose } from 'vue'
import { showAlert } from '@/session/alerts'

/**
 * What all e-mail forms have in common. The user changes a copy of a record, and leaves once the server has it:
 *
 *     const { isUnsaved, noteSaved, finish } = useForm(() => form.value, leave)
 *
 * The controller calls `noteSaved` when the record has loaded and `finish` when it is saved. With `isUnsaved` the page
 * or the dialog asks before it closes; see `askBeforeLeaving.ts`. `forgetKept` drops what was kept for a reload.
 */
export function useForm(entries: () => unknown, leave: () => unknown = () => {}, forgetKept = () => {}) {
  const asText = () => JSON.stringify(entries())
  let saved = asText()
  const isUnsaved = () => asText() !== saved
  const noteSaved = () => void (saved = asText())

  let isLeft = false
  onScopeDispose(() => (isLeft = true), true)

  function finish() {
    noteSaved()
    forgetKept()
    return isLeft ? undefined : leave()
  }

  /** Leaves a form whose record is gone or out of date, and says why. */
  async function leaveBecause(reason: string, leaveTo = leave) {
    if (isLeft) return
    void showAlert(reason)
    await leaveTo()
  }

  return { isUnsaved, noteSaved, finish, leaveBecause, isLeft: () => isLeft }
}
