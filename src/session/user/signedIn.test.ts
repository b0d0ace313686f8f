/*
 * Plays several tabs of one browser in a single window and checks when a page stops sending and
 * starts again. `openTab` gives each tab its own modules, and so its own user state, while
 * storage, the server and the mocked `reloadTheApp` are shared. It also empties the call lists, so
 * a test counts only what happens after the latest tab was opened or the lists were last cleared.
 */
import { expect, test, vi } from 'vitest'
import type { SampleName } from '@server/sample/person'
import { disconnect, replaceAnswer, requests, signInAs } from '@server/testing'

/**
 * `vi.mock` is moved above the imports, so the function that its factory uses has to be created by
 * `vi.hoisted`.
 */
const reloadTheApp = vi.hoisted(() => vi.fn())
vi.mock(import('@/platform/windows'), async original => ({ ...(await original()), reloadTheApp }))

/** Tabs share only cookies and local storage. */
async function openTab() {
  // Modules imported after this are new instances with their own `known`, `isLeaving` and `user`.
  // A static import would give all tabs the same ones.
  vi.resetModules()
  const { post } = await import('../http')
  const { logoutUser, removeLoginCookie } = await import('../AppSettings')
  const { loadSettings, user } = await import('../UserData')
  const { root } = await import('../root')
  await loadSettings()
  reloadTheApp.mockClear()
  requests.length = 0
  return { act: () => post('/setTermsByType', { type: 'PERS', terms: [] }), logoutUser, removeLoginCookie, user, root }
}

async function signInElsewhere(name: SampleName) {
  await signInAs(name)
  return openTab()
}

test.each<[string, () => Promise<unknown>, boolean]>([
  ['signed the user out', async () => (await openTab()).logoutUser(), true],
  ['signed another user in', () => signInElsewhere('consumer'), false],
])('once another tab has %s, a page sends nothing more and starts again', async (_, happens, keepsAddress) => {
  await signInAs('member')
  const tab = await openTab()
  await tab.act()
  expect(requests).toEqual(['POST /setTermsByType'])

  await happens()
  // The other tab may have reloaded itself through the same mock, which mustn't count for `tab`.
  reloadTheApp.mockClear()
  requests.length = 0
  expect(await tab.act()).toBeUndefined()
  expect(requests).toEqual([])
  expect(reloadTheApp).toHaveBeenCalledExactlyOnceWith(keepsAddress)
  expect(tab.root.errorObj).toBeNull()
})

test('without storage, the server refuses what a page asks for in the name of a former user', async () => {
  await signInAs('member')
  const tab = await openTab()
  // With storage unreadable, `leaveIfUserChanged` can't notice the new user. The request goes out,
  // and the server's refusal makes the page start again.
  vi.spyOn(Storage.prototype, 'getItem').mockImplementation(() => {
    throw new DOMException('', 'SecurityError')
  })
  await signInAs('consumer')
  expect(await tab.act()).toBeUndefined()
  expect(reloadTheApp).toHaveBeenCalledOnce()
  vi.restoreAllMocks()
})

test('a page that is being left doesn’t stop the next one by starting again', async () => {
  const tab = await openTab()
  // `startAgain` measures its wait with `performance.now()`. With that clock standing still, the
  // wait is exactly the 10,000 ms that are advanced below.
  vi.useFakeTimers({ toFake: ['performance', 'setTimeout'] })
  window.dispatchEvent(new Event('beforeunload'))
  await signInAs('member')
  await tab.act()
  expect(reloadTheApp).not.toHaveBeenCalled()
  // A link may have led to a download.
  vi.advanceTimersByTime(10_000)
  expect(reloadTheApp).toHaveBeenCalledOnce()
  vi.useRealTimers()
})

test('a visitor’s page doesn’t end the session of a user who has signed in since', async () => {
  const tab = await openTab()
  await signInAs('member')
  await tab.removeLoginCookie()
  expect(reloadTheApp).toHaveBeenCalledOnce()
  // A new tab loads the record from the server, which shows that the member's session is still
  // there.
  expect((await openTab()).user.settings.uuid).toBe('u-member')
})

test.each(['', '<!doctype html><title>Bye</title>', '{"valid":false,"error":"linkedin-init"}'])(
  'signing out works when the server answers “%s”',
  async answer => {
    await signInAs('member')
    replaceAnswer('/logout', answer)
    const tab = await openTab()
    expect([await tab.logoutUser(), tab.root.errorObj]).toEqual([true, null])
    expect(reloadTheApp).toHaveBeenCalledOnce()
  },
)

test('a user who couldn’t be signed out stays and is told', async () => {
  await signInAs('member')
  const tab = await openTab()
  disconnect(path => path === '/logout')
  expect(await tab.logoutUser()).toBe(false)
  expect(tab.root).toMatchObject({ errorObj: { message: 'noConnection' } })
  expect(reloadTheApp).not.toHaveBeenCalled()
})

test('a page that has just started again for the same user asks before it does so once more', async () => {
  await signInAs('member')
  replaceAnswer('/setTermsByType', '{"valid":false,"error":"otherUser"}')
  await (await openTab()).act()
  expect(reloadTheApp).toHaveBeenCalledOnce()
  // Like a real reload, this resets `isLeaving` but keeps session storage. There `startAgain`
  // finds the same user less than 60,000 ms ago, so it sets the error instead of loading the page
  // again.
  const again = await openTab()
  await again.act()
  expect(reloadTheApp).not.toHaveBeenCalled()
  expect(again.root.errorObj).toEqual({ valid: false, error: 'linkedin-init' })
})
