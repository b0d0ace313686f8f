/*
 * Checks where unsaved form entries go when a form closes, a page reloads or a tab ends. `visit`
 * runs `useUnsaved` in an effect scope, and stopping that scope plays the closing of the form.
 * `load` evaluates the module again, which plays the start of a page. The browser's storage
 * carries entries from one step to the next, so the order of steps within a test matters.
 */
import { expect, test, vi } from 'vitest'
import { effectScope, ref } from 'vue'
import { useUnsaved } from './unsaved'
import { accountKey, user } from './UserData'

/** Opens a form, fills it in and leaves it. */
function visit(typed?: string, ending?: 'saved') {
  const scope = effectScope()
  const left = scope.run(() => {
    const text = ref('')
    const unsaved = useUnsaved('note', () => text.value || undefined)
    if (typed !== undefined) text.value = typed
    if (ending) unsaved.settle()
    return unsaved.left
  })
  // Disposal writes the text at once, without waiting for the 300 ms pause. After `settle` it
  // writes nothing.
  scope.stop()
  return left
}

test('what is entered stays for its user and account, until it is saved', () => {
  user.settings = { uuid: 'u-maya' }
  visit('Hello')
  expect([visit(), visit()]).toEqual(['Hello', 'Hello'])

  user.oid = 'u-owner'
  expect(visit()).toBeUndefined()
  user.oid = null
  user.settings = { uuid: 'u-ana' }
  expect(visit()).toBeUndefined()

  user.settings = { uuid: 'u-maya' }
  expect(visit('Hello again', 'saved')).toBe('Hello')
  expect(visit()).toBeUndefined()
})

/** Loads the page, in a new tab or once more in the same one. All pages before it are gone. */
async function load(tab: 'new' | 'same') {
  // Earlier copies of the module still listen on the window, so each marks its tab as closed.
  window.dispatchEvent(new Event('pagehide'))
  if (tab === 'new') sessionStorage.clear()
  vi.resetModules()
  const { unsavedPlace } = await import('./unsaved')
  return unsavedPlace<string>('new post')
}

test('the next page takes what a closed tab has left, unless it has its own', async () => {
  const first = await load('new')
  first.write('Hello')
  const second = await load('new')
  expect([second.read(), first.read()]).toEqual(['Hello', undefined])

  // Two open tabs.
  first.write('Good morning')
  // Both tabs are now marked as closed, but this one already has 'Hello' under the name, so 'Good
  // morning' waits until that is removed.
  const again = await load('same')
  expect(again.read()).toBe('Hello')
  again.write(undefined)
  expect((await load('same')).read()).toBe('Good morning')
})

test('what is saved while the page is hidden doesn’t come back', async () => {
  const place = await load('new')
  place.write('Hello')
  window.dispatchEvent(new Event('pagehide'))
  place.write(undefined)
  window.dispatchEvent(new Event('pageshow'))
  expect([place.read(), (await load('new')).read()]).toEqual([undefined, undefined])
})

test('what an earlier version has kept is found, and completed', async () => {
  const entries = { name: 'Ada', rights: { post: true }, list: 'Clients', place: null, former: 1 }
  const key = `unsaved ${accountKey()} form`
  sessionStorage.setItem(key, JSON.stringify(entries))
  // Both old keys lead to the same new one. The tab's own storage is moved last, so its entry
  // replaces this '{}'.
  localStorage.setItem(`left ${key}`, '{}')
  await load('same')
  const usual = { name: '', rights: { post: false, read: false }, list: ['All'], place: { top: 0 }, note: '' }
  // `list` and `place` hold another kind of value than in `usual`, so they are expected to come
  // from there. `former` stays although `usual` lacks it.
  const expected = { ...usual, name: 'Ada', rights: { post: true, read: false }, former: 1 }
  const { unsavedPlace } = await import('./unsaved')
  expect(unsavedPlace('form', usual).read()).toEqual(expected)
  expect(unsavedPlace('other form', usual).read()).toBeUndefined()
})
