/*
 * Checks that what was entered in the share tools survives the loss of the page, and is gone after
 * `endEditing`. `write` makes a change in a first session, waits until it is kept and drops the
 * session; `openAgain` starts a second one on the same card, where `keepUnsaved` has to bring the
 * change back. `tools` holds the scope of that second session, which is stopped before the next
 * opening and after each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope, type EffectScope } from 'vue'
import type { CardItem } from '@/articles/types/CardItem'
import { post } from '@/session/http'
import { setInitLang } from '@/session/LangService'
import { unsavedPlace } from '@/session/unsaved'
import { loadSettings, user } from '@/session/UserData'
import { shownBar } from '@/ui/messages/snackBar'
import { signInAs } from '@server/testing'
import { startEditing, type AccountRow, type Editing } from '../editing'
import { moveTo } from '../schedule/moment'
import { offerUnfinishedShare } from './unfinishedShare'
import { endEditing, isUnsaved, keepUnsaved } from './unsaved'

beforeEach(async () => {
  await signInAs('member')
  await setInitLang()
  await loadSettings()
  // Has to follow `loadSettings`, which provides `entTools`.
  user.settings.entTools!.allowNetworkSuggestedComments = true
})

/** Opens the share tools on an article, writes there, and loses the page. */
async function write(card: CardItem, rows: AccountRow[] | undefined, change: (editing: Editing) => void) {
  const scope = effectScope()
  const editing = startEditing(card, { list: 'feed' }, { rows })
  scope.run(() => keepUnsaved(editing))
  change(editing)
  // The change isn't kept at once. Stopping the scope earlier could end the watchers before they
  // have stored anything.
  await vi.waitFor(() => expect(isUnsaved(editing.keptAs)).toBe(true))
  // Ends the watchers without `endEditing`, as a reload would, so the kept entries remain.
  scope.stop()
}

let tools: EffectScope | undefined
const closeTools = () => tools?.stop()
afterEach(closeTools)

function openAgain(card: CardItem, rows?: AccountRow[]) {
  closeTools()
  const editing = startEditing(card, { list: 'feed' }, { rows })
  tools = effectScope()
  tools.run(() => keepUnsaved(editing))
  return editing
}

test('the comments for each network outlive a reload, until they are saved or given up', async () => {
  const card = { auid: 'a', networkSuggestedComments: { LinkedIn: 'Theirs', Twitter: 'Short' } }
  await write(card, undefined, ({ share }) => (share.networkSuggestedComments!.LinkedIn = 'Mine'))
  const again = openAgain(card)
  expect(again.share.networkSuggestedComments).toMatchObject({ LinkedIn: 'Mine', Twitter: 'Short' })
  endEditing(again)
  // The card's own words are back, which also shows that the sessions worked on a copy and left
  // the card alone.
  expect(openAgain(card).share.networkSuggestedComments).toMatchObject({ LinkedIn: 'Theirs' })
})

test('what was meant for an X account doesn’t go to the one that gets its place', async () => {
  const card = { auid: 'x' }
  await write(card, undefined, ({ share }) => (share.socialNetworks = { Twitter: true }))
  await post('/removeSocial', { type: 'Twitter' })
  await loadSettings()
  // The kept choice named the profile as `Twitter` alone. It must not come back once that account
  // is removed, so the expected target is another one, with an id in its key.
  expect(openAgain(card).share.socialNetworks).toEqual({ 'Twitter|||tw-maya-lindgren': true })
})

test('the words of one share don’t get into another share of the same article', async () => {
  const article = { auid: 'a', artid: 'lib-1', Link: 'https://a.example', shared: true }
  // The two shares have the same `auid`, `artid` and link, so their entries can be told apart only
  // by what belongs to the share itself, such as `sURL`.
  const [first, second] = ['One', 'Two'].map(comment => ({ ...article, sURL: comment, comment }))
  await write(first!, undefined, ({ share }) => (share.comment = 'Mine'))
  expect(openAgain(second!).share.comment).toBe('Two')
  expect(openAgain(first!).share.comment).toBe('Mine')
})

test.each<[string, change: (editing: Editing) => unknown]>([
  ['a comment', ({ share }) => (share.comment = 'Mine')],
  ['a number for the reviewers', ({ share }) => (share.notes = '4711')],
  ['a typed link', editing => (editing.typedLink = 'a.example')],
  ['a target', ({ share }) => (share.socialNetworks = { LinkedIn: false, Twitter: true })],
  ['a moment', ({ share }) => moveTo(share, { time: { hours: 9, minutes: 0 } })],
])('%s alone counts as a change, and outlives a reload', async (_, change) => {
  const card = {
    auid: 'd',
    shared: true,
    sURL: 'd',
    socialNetworks: { LinkedIn: true },
    postTime: '2031-03-05T15:30:00Z',
  }
  // Makes the same change in a session that is never kept, which gives the expected values for
  // every case, including the moment that `moveTo` works out.
  const expected = startEditing(card, { list: 'feed' })
  change(expected)
  await write(card, undefined, change)
  expect(openAgain(card)).toMatchObject({ share: expected.share, typedLink: expected.typedLink })
})

test('the comments and networks for each account and the mentions outlive a reload as well', async () => {
  const card = { auid: 'b' }
  // A function, as `write` changes the rows it gets. The second opening starts with fresh ones, so
  // a selected row there can only come from what was kept.
  const rows = (): AccountRow[] =>
    ['u-1', 'u-2'].map(oid => ({
      oid,
      name: oid,
      networks: {},
      share: { auid: 'b' },
      selected: false,
      hasOwnComment: false,
    }))
  const linkedinMentions = [{ mention: 'Priya Nair', id: '7' }]
  await write(card, rows(), ({ rows, share }) => {
    Object.assign(share, { comment: 'Thanks to @Priya Nair', linkedinMentions })
    // Changes the second account alone; the first must come back unselected, which would fail if
    // rows were mixed up.
    Object.assign(rows![1]!, { selected: true, hasOwnComment: true })
    Object.assign(rows![1]!.share, { comment: 'For you', socialNetworks: { LinkedIn: false, Twitter: true } })
  })
  const { rows: left, share } = openAgain(card, rows())
  expect(share).toMatchObject({ comment: 'Thanks to @Priya Nair', linkedinMentions })
  expect(left).toMatchObject([
    { selected: false },
    {
      selected: true,
      hasOwnComment: true,
      share: { comment: 'For you', socialNetworks: { LinkedIn: false, Twitter: true } },
    },
  ])
})

test('entries of an earlier version open with a tab, and without a moment that has passed', () => {
  const card = { auid: 'e', postTime: '2031-03-05T15:30:00Z' }
  const share = { comment: 'Mine', postTime: '2020-03-05T15:30:00Z', slot: false }
  // Takes the key from a session made just for this, so that the entry lies where `openAgain` will
  // look for it.
  unsavedPlace(startEditing(card, { list: 'feed' }).keptAs).write({ share })
  // The kept moment of 2020 has passed, so the card's moment in 2031 stands and `changedMoment` is
  // false in spite of the kept `slot`. The comment is brought back all the same.
  expect(openAgain(card)).toMatchObject({ tab: 'social', changedMoment: false, share: { ...card, comment: 'Mine' } })
})

test('after a new start, a bar leads back to the unfinished share, until that is given up', async () => {
  await setInitLang()
  const card = { auid: 'c', Title: 'Slow cities' }
  await write(card, undefined, ({ share }) => (share.comment = 'Mine'))
  await offerUnfinishedShare()
  expect(shownBar.value?.message).toContain('Slow cities')
  const again = openAgain(card)
  expect(shownBar.value).toBeUndefined()
  // The share is still unfinished here, but the open tools hold the bar back.
  await offerUnfinishedShare()
  expect(shownBar.value).toBeUndefined()

  endEditing(again)
  // Without this, the open tools alone would keep the bar away, and the last check would say
  // nothing about `endEditing`.
  closeTools()
  await offerUnfinishedShare()
  expect(shownBar.value).toBeUndefined()
})
