import { useEventListener, watchDebounced } from '@vueuse/core'
import { onScopeDispose, ref } from 'vue'
import { deployment } from '@/platform/deployment'
import { local, session } from '@/platform/storage'
import { accountKey } from './UserData'

const PREFIX = 'unsaved '
/** Of entries that a closed page has left. */
const LEFT = 'left '

/** When a tab is closed, its entries wait on the device for the next page of their user. */
function leaveEntries() {
  for (const key of session.keys()) if (key.startsWith(PREFIX)) local.set(LEFT + key, session.get(key)!)
}

function takeEntries() {
  for (const left of local.keys().filter(key => key.startsWith(LEFT))) {
    const [key, value] = [left.slice(LEFT.length), local.take(left)!]
    if (session.get(key) === null) session.set(key, value)
  }
}

takeEntries()
window.addEventListener('pageshow', takeEntries)
window.addEventListener('pagehide', leaveEntries)
// The phone may end the app in the background without a word.
if (deployment.app)
  document.addEventListener('visibilitychange', () => (document.hidden ? leaveEntries() : takeEntries()))

/**
 * Storage for unsaved entries of this user and account. It outlives a reload, a new sign-in, and the tab. In `local`
 * storage, all tabs share an entry.
 */
export function unsavedPlace<T>(name: string, storage = session) {
  const key = `${PREFIX}${accountKey()} ${name}`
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
  // Before the entries are left for the next page.
  useEventListener('pagehide', keep, { capture: true })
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

/** The text of a field, which also outlives a reload until it is `before` again, or settled. */
export function useUnsavedText(name: string, before = '') {
  const text = ref(before)
  const { left, settle } = useUnsaved(name, () => (text.value === before ? undefined : text.value))
  text.value = left ?? before
  return { text, settle }
}
