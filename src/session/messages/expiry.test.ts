/*
 * Runs the session watch against a test server, with a clock that the tests move by minutes. Each
 * tab is a fresh set of modules, so it has its own timer, popups and sign-in state, while cookies,
 * local storage and the list of requests are common to all tabs of a test. That is how a renewal
 * in one tab can be seen to reach the other.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { disconnect, reconnect, requests, signInAs } from '@server/testing'

vi.mock(import('@/platform/windows'), async original => ({ ...(await original()), reloadTheApp: vi.fn() }))

const MINUTE = 60_000
const minutes = (count: number) => vi.advanceTimersByTimeAsync(count * MINUTE)

/** Tabs share only cookies and local storage. */
async function openTab() {
  // Without the reset, a second tab would get the first one's modules. The imports have to follow
  // it, so that the popups and root returned here are those that this tab's watch uses.
  vi.resetModules()
  const { watchSession } = await import('./expiry')
  const { setInitLang } = await import('../LangService')
  const { get } = await import('../http')
  const { popups } = await import('../popups')
  const { root } = await import('../root')
  await setInitLang()
  root.userSignedIn = true
  watchSession()
  return { popups, root, work: () => get('/getSettings'), answer: () => popups[0]!.close(true) }
}

const count = (request: string) => requests.filter(sent => sent === request).length

// The watch counts from performance.timeOrigin until it learns of a renewal, so the clock starts
// there and idle time starts near zero. Timeouts stay real.
beforeEach(
  () => void vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'], now: performance.timeOrigin }),
)
afterEach(() => void vi.useRealTimers())

// The warning comes at the later of life minus 5 minutes and the smaller of 1 minute and half the
// life: max(25, 1) = 25 for 30 minutes, max(0, 1) = 1 for 5.
test.each([
  { life: 30, warned: 25 },
  { life: 5, warned: 1 },
])('a session of $life minutes warns after $warned, once, and then ends with a reason', async ({ life, warned }) => {
  await signInAs('member', life * MINUTE)
  const { popups, root } = await openTab()
  await minutes(warned - 0.1)
  expect(popups).toHaveLength(0)
  await minutes(0.2)
  expect(popups).toHaveLength(1)
  await minutes(life - warned - 0.2)
  expect(popups).toHaveLength(1)
  expect(root.userSignedIn).toBe(true)

  await minutes(0.2)
  expect(root.userSignedIn).toBe(false)
  expect(count('GET /logout')).toBe(1)
  expect(document.cookie).toContain('inactivityLogout=true')
})

test('requests in one tab keep the other signed in, and one answer closes the warning in both', async () => {
  await signInAs('member', 30 * MINUTE)
  const busy = await openTab()
  const idle = await openTab()
  // Four rounds of 15 minutes are twice the session's life, so the idle tab stays free of warnings
  // only if it hears of the other's requests.
  for (let round = 0; round < 4; round++) {
    await minutes(15)
    await busy.work()
  }
  expect(idle.popups).toHaveLength(0)

  await minutes(26)
  expect([busy.popups.length, idle.popups.length]).toEqual([1, 1])
  idle.answer()
  await minutes(1)
  expect([busy.popups.length, idle.popups.length]).toEqual([0, 0])
  // The busy tab's warning was closed by the shared renewal, which moved its session on, so it
  // doesn't ask the server a second time.
  expect(count('GET /refreshSession')).toBe(1)
  await minutes(20)
  expect(count('GET /logout')).toBe(0)
})

test('when the renewal fails, the warning comes back without an error', async () => {
  await signInAs('member', 30 * MINUTE)
  const { popups, root, answer } = await openTab()
  await minutes(26)
  disconnect()
  answer()
  // Six seconds are enough: the check runs each second and warns again once the failed renewal is
  // over.
  await minutes(0.1)
  expect(popups).toHaveLength(1)
  expect(root.errorObj).toBeNull()

  reconnect()
  answer()
  await minutes(20)
  expect(popups).toHaveLength(0)
  expect(root.userSignedIn).toBe(true)
})

test('when signing out fails, it is tried again each minute', async () => {
  await signInAs('member', 30 * MINUTE)
  const { root } = await openTab()
  await minutes(1)
  disconnect()
  await minutes(31)
  expect(root.userSignedIn).toBe(true)
  // The session ends at minute 30 and the clock stands at 32, so tries a minute apart fit in three
  // times at most.
  expect(count('GET /logout')).toBeLessThan(4)
  expect(document.cookie).not.toContain('inactivityLogout')

  reconnect()
  await minutes(1)
  expect(root.userSignedIn).toBe(false)
})

test('without a connection, clearing a cookie is tried once a minute', async () => {
  await signInAs('member', 30 * MINUTE)
  disconnect()
  await openTab()
  await minutes(4.5)
  // Two cookies, each tried at the first check and then after each of four minutes: 2 × 5 = 10.
  expect(count('POST /clearCookie')).toBe(10)
})

test('there is no warning for visitors, or before the server has told how long a session lasts', async () => {
  const { root, popups } = await openTab()
  await minutes(60)
  root.userSignedIn = false
  document.cookie = 'sessionExpiry=60000'
  await minutes(60)
  expect(popups).toHaveLength(0)
  // A visitor's check returns before it reads the cookies, so the cookie set above causes no
  // request to clear it.
  expect(requests).toEqual([])
})
