import { onScopeDispose } from 'vue'
import { showAlert } from '@/session/alerts'
import { unsavedPlace, useUnsaved } from '@/session/unsaved'

/**
 * What all e-mail forms have in common. The user changes a copy of a record, and leaves once the server has it. What is
 * unsaved outlives a reload and a new sign-in:
 *
 *     const { left, isUnsaved, noteSaved, finish, settle } = useForm(`contact ${id}`, () => form.value, leave)
 *
 * When the record has loaded, the controller calls `noteSaved` and then brings back what was `left`; when it is saved,
 * `finish`. With `isUnsaved` and `settle` the page or the dialog asks before it closes; see `askBeforeLeaving.ts`.
 */
export function useForm<T>(name: string, entries: () => T, leave: () => unknown = () => {}) {
  const asText = () => JSON.stringify(entries())
  let saved = asText()
  const isUnsaved = () => asText() !== saved
  const noteSaved = () => void (saved = asText())
  const unsavedEntries = () => (isUnsaved() ? entries() : undefined)
  const keptAs = `e-mail ${name}`
  const place = unsavedPlace<T>(keptAs)
  const { left, settle } = useUnsaved(keptAs, unsavedEntries, entries())

  /** What was left here. If the server has it by now, the user didn't wait for the answer: then `tell` brings that. */
  function leftUnless(isSaved: boolean, tell: () => unknown): T | undefined {
    if (!isSaved) return left
    place.write(undefined)
    tell()
    return undefined
  }

  let isLeft = false
  onScopeDispose(() => (isLeft = true), true)

  /** Gives up what is unsaved. The next form with this name gets `handedOver`. */
  function giveUp(handedOver?: T) {
    noteSaved()
    settle()
    place.write(handedOver)
  }

  function finish() {
    giveUp()
    return isLeft ? undefined : leave()
  }

  /** Leaves a form whose record is gone or out of date, and says why. */
  async function leaveBecause(reason: string, leaveTo = leave): Promise<undefined> {
    if (isLeft) return
    void showAlert(reason)
    await leaveTo()
  }

  return {
    left,
    leftUnless,
    isUnsaved,
    unsavedEntries,
    noteSaved,
    settle,
    giveUp,
    finish,
    leaveBecause,
    isLeft: () => isLeft,
  }
}
