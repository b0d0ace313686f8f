/*
 * Checks what `send` and its short forms put into a request and which outcome they make of the
 * answer. Some tests talk to the test server, others replace `fetch` to give exact bodies,
 * statuses or delays. What the user would be told is read from `root.errorObj`, which keeps its
 * value until something sets it, so tests clear it before they expect null.
 */
import { expect, test, vi } from 'vitest'
import { deployment } from '@/platform/deployment'
import { sendEarlyRequests, forgetEarlyAnswers } from '@/platform/launch/earlyRequests'
import { disconnect, reconnect, requests, signInAs } from '@server/testing'
import { get, post, send } from './http'
import { root } from './root'
import { logUser } from './usageLog'
import { user } from './user/state'

/**
 * The target may be a `URL` or, in the app, a string. With an empty `serverURL` that string is
 * only a path, so it needs the page's address as its base.
 */
const address = (call: number) => new URL(String(vi.mocked(fetch).mock.calls[call]![0]), window.location.href)

test('every request sends the account and the client’s version', async () => {
  await signInAs('delegate')
  // Set up after signing in, so that call 0 is the first `get` below. The spy only records;
  // requests still go through.
  vi.spyOn(globalThis, 'fetch')

  user.oid = 'u-owner'
  await get('/isApprovalRequired', { lang: 'é & b', none: null })
  // `bp=t` asks for the user's own account, so `oid` is left out although `user.oid` is still set.
  await get('/isApprovalRequired?bp=t')
  user.oid = null
  await get('/isApprovalRequired')

  expect(Object.fromEntries(address(0).searchParams)).toMatchObject({ oid: 'u-owner', jsVer: 'test', lang: 'é & b' })
  expect(address(0).searchParams.has('none')).toBe(false)
  expect(address(1).searchParams.has('oid')).toBe(false)
  expect(address(2).searchParams.has('oid')).toBe(false)
  vi.restoreAllMocks()
})

test('the phone app sends its one-time login proof once', async () => {
  vi.spyOn(globalThis, 'fetch')
  Object.assign(deployment, { app: true, serverURL: '' })
  localStorage.setItem('appLoginNounce', 'once')

  await get('/getSettings', { q: 'templates' })
  await get('/getSettings')

  // `local.take` removes the stored value as it reads it, so the second request has no such header
  // and `get` on the headers answers null.
  const sent = vi.mocked(fetch).mock.calls.map(([, init]) => new Headers(init?.headers).get('nounce'))
  expect(sent).toEqual(['once', null])
  expect(address(0).searchParams.get('app')).toBe('t')
  deployment.app = false
  vi.restoreAllMocks()
})

test('a refused or lost request is explained once, and its caller goes on', async () => {
  expect(await get('/getApprovedNetworks')).toBeUndefined()
  expect(root.errorObj).toEqual({ valid: false, error: 'linkedin-init' })

  await signInAs('member')
  disconnect()
  expect(await post('/sendFeedbackEmail', {})).toBeUndefined()
  // `inPassing` is false because only `GET` has it true by default.
  expect(root.errorObj).toEqual({ message: 'noConnection', inPassing: false })

  root.errorObj = null
  logUser('menu', 'home')
  await vi.waitFor(() => expect(requests).toContain('POST /log'))
  expect(root.errorObj).toBeNull()
})

test('what the web server finds too large is refused, and not looked for', async () => {
  // The status is looked at before the text. Otherwise this page would match `foreignPage` and
  // count as lost, and `findLost` would run.
  vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response('<html>Too Large</html>', { status: 413 }))
  const findLost = vi.fn()
  expect(await send('POST', '/addShare', new FormData(), { findLost })).toMatchObject({ kind: 'refused' })
  expect(root.errorObj).toMatchObject({ error: 'tooLarge' })
  expect(findLost).not.toHaveBeenCalled()
  vi.restoreAllMocks()
})

test('a time-out is left to the caller to explain', async () => {
  root.errorObj = null
  // This `fetch` never answers. It only rejects when the signal of `AbortSignal.timeout(5)` fires,
  // with the error name that `ask` looks for. With a `findLost` the same error would count as
  // lost.
  vi.spyOn(globalThis, 'fetch').mockImplementation((_, init) => {
    return new Promise((_resolve, reject) => {
      init?.signal?.addEventListener('abort', () => reject(new DOMException('', 'TimeoutError')))
    })
  })
  expect(await send('GET', '/isApprovalRequired', undefined, { timeout: 5 })).toEqual({ kind: 'timeout' })
  expect(root.errorObj).toBeNull()
  vi.restoreAllMocks()
})

test('an answer without the expected record counts as lost', async () => {
  // Parsed, the first three are null, true and an object whose only key is `valid`, so `isRecord`
  // refuses them. An empty list has no keys, which joins to an empty text and not to `valid`, so
  // it passes.
  const answers = ['', 'true', '{"valid":true}', '[]', '{"valid":true,"id":1}']
  // Makes a new `Response` for each call, since a body can be read only once. The answers are used
  // up in order, so the requests must run one after the other.
  vi.spyOn(globalThis, 'fetch').mockImplementation(async () => new Response(answers.shift()))
  const ask = async () => (await send('POST', '/a', {}, { wantsRecord: true })).kind
  expect([await ask(), await ask(), await ask()]).toEqual(['lost', 'lost', 'lost'])
  expect([await ask(), await ask()]).toEqual(['answer', 'answer'])
  expect(root.errorObj).toEqual({ message: 'noConnection', inPassing: false })
  vi.restoreAllMocks()
})

test('when an answer got lost, the user is told only if the server’s work can’t be found', async () => {
  await signInAs('member')
  root.errorObj = null
  disconnect(path => path === '/sendFeedbackEmail')
  const ask = (found?: object) => post('/sendFeedbackEmail', {}, { findLost: async () => found })
  // The elements are evaluated from left to right, so `errorObj` is read after the request has
  // ended.
  expect([await ask({ done: true }), root.errorObj]).toEqual([{ done: true }, null])
  expect([await ask(), root.errorObj]).toEqual([undefined, { message: 'noConnection', inPassing: false }])
})

test('plain and empty answers arrive as they are; a page from a proxy counts as lost', async () => {
  // Text that isn't JSON is handed on unchanged, so 'plain words' arrives as text while '"ng"'
  // loses its quotes.
  const answers = ['true', '"ng"', '', '[]', 'plain words']
  vi.spyOn(globalThis, 'fetch').mockImplementation(async () => new Response(answers.shift()))
  const read = [await get('/a'), await get('/a'), await get('/a'), await get('/a'), await get('/a')]
  expect(read).toEqual([true, 'ng', null, [], 'plain words'])

  root.errorObj = null
  answers.push('<!DOCTYPE html><title>Welcome to our hotel</title>')
  expect(await get('/a')).toBeUndefined()
  expect(root.errorObj).toEqual({ message: 'noConnection', inPassing: true })
  vi.restoreAllMocks()
})

test('after a switch of accounts, an answer for the former one is dropped', async () => {
  await signInAs('delegate')
  user.oid = 'u-owner'
  const late = get('/getApprovedNetworks')
  // `ask` noted `u-owner` when the request was sent. The answer finds another `user.oid`, becomes
  // `stale`, and `get` gives undefined.
  user.oid = null
  expect(await late).toBeUndefined()
})

test('an early answer is used once, and only for the same request', async () => {
  sendEarlyRequests()
  expect(requests).toEqual([])

  await signInAs('delegate')
  // Counts the requests that `get` sends itself: the list is emptied after the early ones have
  // gone out. 0 means that the early answer was used, 1 that it wasn't. `change` runs between the
  // two steps.
  const notification = async (change?: () => void) => {
    forgetEarlyAnswers()
    sendEarlyRequests()
    requests.length = 0
    change?.()
    expect(await get('/notification/getActive')).toMatchObject({ valid: true })
    return requests.length
  }
  expect(await notification()).toBe(0)
  // The early answer was taken by the call before, so this one has to go to the server.
  await get('/notification/getActive')
  expect(requests).toHaveLength(1)

  // The other `oid` changes the address, so the early answer no longer fits the request.
  expect(await notification(() => (user.oid = 'u-owner'))).toBe(1)
  user.oid = null
  // Only the clock is replaced. Real timers keep running, so the requests can still end.
  vi.useFakeTimers({ toFake: ['Date'] })
  expect(await notification(() => vi.advanceTimersByTime(60_000))).toBe(1)
  vi.useRealTimers()
  disconnect()
  // The early request fails while there is no connection. `get` then falls back to a request of
  // its own, which succeeds as `reconnect` has run by then.
  expect(await notification(reconnect)).toBe(1)
})
