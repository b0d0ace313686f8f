import { expect, test } from 'vitest'
import { effectScope, ref } from 'vue'
import { useUnsaved } from './unsaved'
import { user } from './UserData'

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

test('what is entered when the tab is closed waits for the next page, and for no other', () => {
  user.settings = { uuid: 'u-maya' }
  visit('Hello')
  window.dispatchEvent(new Event('pagehide'))
  sessionStorage.clear()
  window.dispatchEvent(new Event('pageshow'))
  expect(visit()).toBe('Hello')
  sessionStorage.clear()
  window.dispatchEvent(new Event('pageshow'))
  expect(visit()).toBeUndefined()
})
