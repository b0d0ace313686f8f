import { useEventListener, watchDebounced } from '@vueuse/core'
import { onScopeDispose, ref } from 'vue'
import { local, ofTab, session } from '@/platform/storage'
import { accountKey } from './UserData'

// The device holds each entry once, under the name of its tab.

const PREFIX = 'unsaved '
const entriesOf = (tab: string) => local.keys().filter(key => key.startsWith(`${PREFIX}${tab} `))

let ownTab = ofTab.get('tab') ?? ''

/** For what all tabs share. */
export const everyTab = 'every'

const CLOSED = 'closed tab '

function nameTab() {
  ownTab = String(Math.random())
  ofTab.set('tab', ownTab)
}
if (!ownTab) nameTab()

/**
 * A tab that the browser has duplicated begins with the name of the other one, whose page still holds it. `isOurs`: that
 * page has ended, or there was none.
 */
function holdName(isOurs: boolean) {
  function hold(lock: Lock | null) {
    if (lock) return new Promise(resolve => window.addEventListener('pagehide', resolve, { once: true }))
    nameTab()
    holdName(true)
  }
  // Only a page with a secure address has locks.
  if ('locks' in navigator) void navigator.locks.request(`tab ${ownTab}`, { ifAvailable: !isOurs }, hold)
}
holdName(local.get(CLOSED + ownTab) !== null)
window.addEventListener('pageshow', ({ persisted }) => persisted && holdName(true))

/** The next page takes the entries of closed tabs, unless it has its own under the same name. */
function takeEntries() {
  local.remove(CLOSED + ownTab)
  for (const note of local.keys().filter(key => key.startsWith(CLOSED))) {
    const tab = note.slice(CLOSED.length)
    for (const key of entriesOf(tab)) {
      const own = key.replace(tab, ownTab)
      if (local.get(own) === null) local.set(own, local.take(key)!)
    }
    if (!entriesOf(tab).length) local.remove(note)
  }
}

// Earlier versions had them in the tab's own storage, and those of closed tabs on the device.
for (const [storage, start] of [
  [local, `left ${PREFIX}`],
  [session, PREFIX],
] as const)
  for (const key of storage.keys().filter(key => key.startsWith(start)))
    local.set(`${PREFIX}${ownTab} ${key.slice(start.length)}`, storage.take(key)!)

takeEntries()
window.addEventListener('pageshow', takeEntries)
window.addEventListener('pagehide', () => local.set(CLOSED + ownTab, ''))

/**
 * Storage for unsaved entries of this user and account. It outlives a reload, a new sign-in, and the tab. What is missing
 * in an entry of an earlier version is as in `usual`.
 */
export function unsavedPlace<T>(name: string, usual?: NoInfer<T>, tab = ownTab) {
  const key = `${PREFIX}${tab} ${accountKey()} ${name}`
  return {
    read: () => local.read<T>(key, usual),
    write: (value: T | undefined) => (value === undefined ? local.remove(key) : local.write(key, value)),
  }
}

/** The names of all entries in this tab for an account owner. */
export function unsavedFor(oid: string): string[] {
  const start = `${PREFIX}${ownTab} ${accountKey(oid)} `
  return local.keys().flatMap(key => (key.startsWith(start) ? key.slice(start.length) : []))
}

/**
 * Keeps what the user enters in a form until it is saved or given up:
 *
 *     const unsaved = useUnsaved(`contact ${id}`, () => (isChanged.value ? form.value : undefined))
 *     if (unsaved.left) form.value = unsaved.left
 *     …
 *     unsaved.settle()
 *
 * `entered` answers nothing while the form holds only what the server has. `usual` is what the form holds at first:
 * entries of an earlier version may have less.
 */
export function useUnsaved<T>(name: string, entered: () => T | undefined, usual?: NoInfer<T>) {
  const place = unsavedPlace<T>(name, usual)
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
  // The page may be closed, or the phone may end it, before the pause is over.
  useEventListener(document, 'visibilitychange', keep)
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
  const { left, settle } = useUnsaved(name, () => (text.value === before ? undefined : text.value), before)
  text.value = left ?? before
  return { text, settle }
}
