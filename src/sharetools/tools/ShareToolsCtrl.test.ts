/*
 * Runs the controller of the share tools against a test server and checks its buttons, its
 * proposed moments and when it closes. Each test signs in and loads settings and texts before it
 * calls `open`, because the controller reads them while it is set up. Tests then change
 * `editing.share` as a user would, and read or press the buttons that result.
 */
import { expect, test, vi } from 'vitest'
import { effectScope, nextTick } from 'vue'
import type { CardItem } from '@/articles/types/CardItem'
import type { ListKind } from '@/articles/types/CardHost'
import { allTexts, setInitLang } from '@/session/LangService'
import { routerWith } from '@/session/testing'
import { loadAccountOwnersSettings, loadSettings } from '@/session/UserData'
import { addShare, getSchedule, getShares, scheduled } from '@/shares/ShareArticleService'
import { disconnect, loseAnswers, reconnect, signInAs } from '@server/testing'
import { startEditing } from '../editing'
import { ShareToolsCtrl } from './ShareToolsCtrl'

function open(card: CardItem, list: ListKind, done = () => {}) {
  const editing = startEditing(card, { list })
  // The controller registers watchers and computed values, so it runs in an effect scope as it
  // would in a component.
  const { actions } = effectScope().run(() => ShareToolsCtrl(editing, done))!
  // The submit button comes last on the social tab. It is looked up at each call, so that its text
  // and state are current.
  return { editing, actions, submit: () => actions.value.at(-1)! }
}

test('a draft gets the next free moment each time, but keeps a moment that the user has chosen', async () => {
  await signInAs('member')
  await setInitLang()
  await loadSettings()
  const postTime = new Date(Date.now() + 90 * 86_400_000).toISOString()
  const openDraft = (auid: string, slot: unknown) =>
    open({ auid, shared: true, sURL: auid, draft: true, postTime, slot }, 'drafts').editing.share
  // With `slot` false and a moment 90 days ahead, `proposeMoment` returns early. The second draft
  // has another `slot`, so it gets a proposal.
  const chosen = openDraft('a', false)
  const proposed = openDraft('b', postTime)
  const free = await getSchedule({ auid: 'c' })
  await vi.waitFor(() => expect(proposed.postTime).toBe(free!.postTime))
  expect(chosen.postTime).toBe(postTime)

  // The tools stay open for a week.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() })
  // Leaving and coming back a week later makes the controller propose again. By then the first
  // proposal may lie in the past.
  window.dispatchEvent(new Event('blur'))
  vi.setSystemTime(Date.now() + 7 * 86_400_000)
  window.dispatchEvent(new Event('focus'))
  await vi.waitFor(() => expect(Date.parse(proposed.postTime as string)).toBeGreaterThan(Date.now()))
  vi.useRealTimers()
  expect(chosen.postTime).toBe(postTime)
})

test('a draft can be scheduled from every list, once its refused comment is changed', async () => {
  await signInAs('member')
  await setInitLang()
  await allTexts()
  await loadSettings()
  const card = {
    auid: 'a',
    shared: true,
    sURL: 'a',
    draft: true,
    comment: 'Risk-free!',
    preCheckDisposition: 'rejected',
  }
  for (const list of ['drafts', 'feed'] as const) {
    const { editing, submit } = open(card, list)
    expect(submit()).toMatchObject({ text: 'Schedule', disabled: true })
    editing.share.comment = 'Less risk.'
    // Lets Vue's pending watchers run before the button is read again.
    await nextTick()
    expect(submit()).toMatchObject({ text: 'Schedule', disabled: false })
  }
})

test('a delegate can take back their recommendation, or change it', async () => {
  await signInAs('delegate')
  await loadSettings()
  loadAccountOwnersSettings('u-owner')
  await loadSettings()
  await setInitLang()
  const { actions } = open({ auid: 'a', shared: true, sURL: 'a', delegateRec: true }, 'feed')
  // The share is saved and no draft, so `saveDraft` drops out. `delegateRec` keeps `submitText`
  // from saying that it updates.
  expect(actions.value.map(({ text }) => text)).toEqual(['Unrecommend', 'Recommend'])
})

test('an owner removes a recommendation, which was never on the schedule', async () => {
  await signInAs('owner')
  await loadSettings()
  await setInitLang()
  const { actions } = open({ auid: 'a', shared: true, sURL: 'a', delegateRec: true }, 'recommended')
  expect(actions.value[0]!.text).toBe('Remove')
})

test('a post that was made by sharing again is changed like any other, and the user stays where they are', async () => {
  await signInAs('member')
  await loadSettings()
  await setInitLang()
  await allTexts()
  await getShares()
  const router = routerWith('main.articles', 'main.shares.schedule')
  await router.push({ name: 'main.articles' })
  const planned = scheduled.value.find(({ composed, Link }) => Link && !composed)!
  await addShare({ ...planned, shareAgain: true, artReShareId: 1 })
  const { editing, submit } = open(
    scheduled.value.find(({ sURL }) => sURL === planned.sURL)!,
    'feed',
  )
  editing.share.comment = 'Other words'
  await submit().act()
  // `save` goes to another page for a new share made beside another one, or for a dated one at the
  // draft stage. Neither applies here.
  expect([editing.isFinished, router.currentRoute.value.name]).toEqual([true, 'main.articles'])
})

test.each([
  ['are closed once a post that seemed lost turns out to be saved', 'A thought.', 1],
  ['stay open then if the user has gone on writing', 'A second thought.', 0],
])('the share tools %s', async (_, comment, closings) => {
  await signInAs('member')
  await loadSettings()
  await setInitLang()
  await allTexts()
  const done = vi.fn()
  // The comment serves as `auid` too, so that `isSaved` can't find the post of the other case.
  const card = { auid: comment, composed: true, Images: [] }
  const isSaved = () => scheduled.value.some(({ auid }) => auid === card.auid)
  const { editing, submit } = open(card, 'compose', done)
  // Submitting waits for the proposed moment.
  editing.share.comment = 'A thought.'
  // The answer to the post gets lost and the list of shares can't be loaded, so nothing shows yet
  // that the post was saved.
  loseAnswers(path => path === '/addShare')
  disconnect(path => path === '/getShares' || path === '/deployment.js')
  await submit().act()
  expect(isSaved()).toBe(false)
  // The second case now differs from what was sent, so `entries() === sent` fails and `finish`
  // isn't called. The first case writes the same words again, and closes.
  editing.share.comment = comment

  reconnect()
  window.dispatchEvent(new Event('online'))
  await vi.waitFor(() => expect(isSaved()).toBe(true))
  await nextTick()
  expect([done.mock.calls.length, !!editing.isFinished]).toEqual([closings, !!closings])
})
