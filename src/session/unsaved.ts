import { useEventListener, watchDebounced } from '@vueuse/core'
import { onScopeDispose } from 'vue'
import { session } from '@/platform/storage'
import { accountKey } from './UserData'

/**
 * Storage for unsaved entries of this user and account. It outlives a reload and a new sign-in; `local` storage also
 * outlives the tab.
 */
export function unsavedPlace<T>(name: string, storage = session) {
  const key = `unsaved ${accountKey()} ${name}`
  return {
    read: () => storage.read<T>(key),
    write: (value: T | undefined) => (value === undefined ? storage.remove(key) : storage.write(key, value)),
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
  /** Entries from an earlier page. They stay until this form holds something else, as its record may still be loading. */
  const left = place.read()
  let hasChanged = false
  /** The entries are settled, or the form is closed. */
  let isOver = false

  function keep() {
    const value = entered()
    hasChanged ||= value !== undefined
    if (hasChanged && !isOver) place.write(value)
  }
  watchDebounced(entered, keep, { debounce: 300, deep: true })
  useEventListener('pagehide', keep)
  onScopeDispose(() => {
    keep()
    isOver = true
  }, true)

  return {
    left,
    /** Call it when the entries are saved or given up. */
    settle() {
      isOver = true
      place.write(undefined)
    },
  }
}
