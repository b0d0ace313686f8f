/*
 * Saves shares on the test server and moves a fake clock to see what their reviews do. The first
 * look comes after five seconds and may raise an alert; after that, undecided shares are read once
 * a minute. The timer of that polling belongs to the module and outlives a test, so each test has
 * to leave it stopped. The check before saving needs no clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Share } from '@/articles/types/Share'
import { allTexts, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { loadSettings } from '@/session/UserData'
import { disconnect, reconnect, requests, signInAs } from '@server/testing'
import { getCompliancePreCheck } from './compliance'
import { getShares, held, recommended, scheduled } from './lists'
import { addShare } from './sending/addShare'

beforeEach(async () => {
  // Comes before the sign-in and the loading, so that timers started there already run on the fake
  // clock.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  await setInitLang()
  await allTexts()
  await signInAs('member')
  await loadSettings()
  await getShares()
})
afterEach(async () => {
  // Has to happen while the clock is still fake, or the last poll couldn't be brought forward.
  await endPolling()
  vi.useRealTimers()
})

/** Without shares under review, nothing is read any more. */
async function endPolling() {
  // The timer that is already set still fires, finds no undecided share and sets no other. Without
  // that last run, the module would keep a dead timer and never start a new one.
  Object.assign(held, { shares: [], recommended: [] })
  await vi.advanceTimersByTimeAsync(60_000)
}

const save = (comment: string) => {
  const share: Share = { auid: comment, origTitle: 'Rates <up>', comment, socialNetworks: { LinkedIn: true } }
  return addShare({ ...share, postTime: '2031-03-05T09:30:00.000Z' })
}
/**
 * Looked up anew each time, because a change puts a new object in the list.
 */
const saved = (comment: string) => scheduled.value.find(share => share.comment === comment)!
const reads = () => requests.filter(request => request === 'GET /getShare').length

test('five seconds after a share was saved, an alert names its violations', async () => {
  const comment = 'Enjoy guaranteed returns & more'
  await save(comment)
  expect(saved(comment).checkCompliance).toBe(true)
  await vi.advanceTimersByTimeAsync(5000)
  // The answer has no checkCompliance any more, and this undefined must replace the earlier true,
  // or the share would be polled for ever.
  expect(saved(comment)).toMatchObject({ compliant: 2, checkCompliance: undefined })
  const [{ body }] = popups as [(typeof popups)[0]]
  expect((body as { html: string }).html).toMatch(
    /&quot;Rates &lt;up&gt;&quot; will not .*Enjoy <mark[^>]*>guaranteed returns<\/mark> &amp; more.*<li>Promises \(guaranteed returns\)/,
  )
})

test('pending reviews are read once a minute until they are decided, also after a failure', async () => {
  // Lets the minute begin with the shares of this test.
  await endPolling()
  const comments = ['The best fund', 'A good fund']
  await Promise.all(comments.map(save))
  await vi.advanceTimersByTimeAsync(5000)
  // The first looks also read /getShare; from here on only the polls count.
  requests.length = 0
  const states = () => comments.map(comment => saved(comment).compliant)

  await vi.advanceTimersByTimeAsync(60_000)
  // Both were still undecided, so the poll read two. Only the one with 0 is read again.
  expect([reads(), ...states()]).toEqual([2, 0, 1])
  disconnect()
  await vi.advanceTimersByTimeAsync(60_000)
  reconnect()
  // The failed read changed nothing, so the share stayed undecided and the next poll was set as
  // usual.
  await vi.advanceTimersByTimeAsync(120_000)
  expect([reads(), ...states()]).toEqual([5, 1, 1])
  await vi.advanceTimersByTimeAsync(120_000)
  // Once both are decided, two more minutes add no read.
  expect([reads(), popups.length]).toEqual([5, 0])
})

test('an account owner sees that a recommendation is approved', async () => {
  await signInAs('delegate')
  await loadSettings()
  const share = { auid: 'for Daniel', comment: 'A good fund', delegateRec: true, socialNetworks: { LinkedIn: true } }
  await addShare({ ...share, postTime: '2031-03-05T09:30:00.000Z' }, { owner: 'u-owner' })
  // Lets the first look end in the delegate's account; after a switch it would wait until the
  // delegate is back.
  await vi.advanceTimersByTimeAsync(5000)
  await signInAs('owner')
  await loadSettings()
  await getShares()
  const state = () => recommended.value.find(({ comment }) => comment === share.comment)?.compliant
  expect(state()).toBe(0)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(state()).toBe(1)
})

test('a comment can be checked before it is saved; when the service fails, there is no verdict', async () => {
  expect(await getCompliancePreCheck('A good fund')).toMatchObject({ disposition: 'approved' })
  // A failed check gives undefined rather than a disposition, so it can't be taken for an
  // approval.
  expect(await getCompliancePreCheck('test:precheck')).toBeUndefined()
})
