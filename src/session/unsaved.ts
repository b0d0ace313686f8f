import { useEventListener, watchDebounced } from '@vueuse/core'
import { onScopeDispose } from 'vue'
import { session } from '@/platform/storage'
import { accountKey } from './UserData'

/**
 * A place for what the user hasn't saved yet, in this tab and for this user and account only. It outlives a reload, and
 * a session that ends.
 */
export function unsavedPlace<T>(name: string) {
  const key = `unsaved ${accountKey()} ${name}`
  return {
    read: () => session.read<T>(key),
    write: (value: T | undefined) => (value === undefined ? session.remove(key) : session.write(key, value)),
  }
}

/**
 * Keeps what the user enters in a form until it is saved or given up:
 *
 *     const unsaved = useUnsaved(`contact ${id}`, () => (isChanged.value ? form.value : undefined))
 *     if (unsaved.left) form.value = unsaved.left
 *     …
 *     unsaved.settle()
 *
 * `entered` answers nothing while the form holds only what the server has.
 */
export function useUnsaved<T>(name: string, entered: () => T | undefined) {
  const place = unsavedPlace<T>(name)
  /** What an earlier page left. It stays until this form holds something else: its record may still be loading. */
  const left = place.read()
  let hasChanged = false
  let isSettled = false

  function keep() {
    const value = entered()
    hasChanged ||= value !== undefined
    if (hasChanged && !isSettled) place.write(value)
  }
  watchDebounced(entered, keep, { debounce: 300, deep: true })
  useEventListener('pagehide', keep)
  onScopeDispose(keep)

  return {
    left,
    /** It is saved or given up: nothing of it is kept any more. */
    settle() {
      isSettled = true
      place.write(undefined)
    },
  }
}
