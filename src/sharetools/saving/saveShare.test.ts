/*
 * Runs `saveShare` and the steps around it against a test server, and judges them by the requests
 * sent, the popups opened, the lists of drafts and scheduled shares, and the state of the card.
 * Each test begins with a new sign-in and an article that hasn't been shared, already opened for
 * editing with a comment, a time and two networks; it then changes only what its case needs.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { shownCard } from '@/articles/card/shown'
import { getArticles } from '@/articles/content/Articles'
import type { CardItem } from '@/articles/types/CardItem'
import { allTexts, langDoc, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { loadSettings, user } from '@/session/UserData'
import { drafts, getShares, scheduled } from '@/shares/ShareArticleService'
import { closeAllModals, modals } from '@/ui/dialogs/modals'
import { slotOf } from '@/ui/format/schedule'
import { disconnect, requests, signInAs } from '@server/testing'
import { withMandatoryTags } from '../comment/mandatoryTags'
import { startEditing, type Editing } from '../editing'
import { openShareTools } from '../openShareTools'
import { momentOfShare, moveTo } from '../schedule/moment'
import { saveShare } from './saveShare'

/**
 * A function, so that each call reads the card as it is after the latest save.
 */
let card: () => CardItem
let editing: Editing

// On a busy machine, loading this takes longer than the tests wait.
beforeAll(() => import('../tools/ShareTools.vue'), 60_000)

beforeEach(async () => {
  await signInAs('member')
  await setInitLang()
  await allTexts()
  await loadSettings()
  await getShares()
  const { articles } = (await getArticles('All', { reload: true }))!
  // The link matters: it is what makes the article unfit for Instagram in a later test.
  const article = articles.find(
    ({ comment, Link, readOnly, shared, video }) => Link && !comment && !readOnly && !shared && !video,
  )!
  card = () => shownCard(article)
  editing = startEditing(card(), { list: 'feed', view: 'All' })
  Object.assign(editing.share, { comment: 'Worth ten minutes.', postTime: '2031-03-05T09:30:00.000Z' })
  editing.share.socialNetworks = { LinkedIn: true, Twitter: true }
})

/**
 * Lookups before the post don't count, so 0 means that no share left.
 */
const sent = () => requests.filter(request => request === 'POST /addShare').length
const told = () => popups.map(({ body }) => String((body as { html?: string }).html ?? body))

test.each(['dailyLimit', 'fakeLink', 'InvalidShareData', 'tamselLink'])(
  'when a share is refused (%s), an alert says why and the comment stays',
  async reason => {
    // The test server takes the reason for its refusal from the comment.
    const comment = `My own words, test:${reason}`
    editing.share.comment = comment
    const outcome = await saveShare(editing, 'date')
    expect([outcome?.kind, editing.share.comment, !!card().shared, !!card().running]).toEqual([
      'refused',
      comment,
      false,
      false,
    ])
    expect(popups).toHaveLength(1)
  },
)

test('a post goes out when its form says, although the user has changed their time zone since', async () => {
  const { profile } = user.settings
  profile!.timezone = 'Europe/Paris'
  // On that day 15:30 is 14:30 UTC in Paris and 20:30 UTC in Toronto, so a mix-up of the two zones
  // would show in the saved time.
  moveTo(editing.share, { day: '2031-03-05', time: { hours: 15, minutes: 30 } })
  profile!.timezone = 'America/Toronto'
  const shown = momentOfShare(editing.share)!
  const slot = slotOf(shown)
  await saveShare(editing, 'date')
  expect(scheduled.value.at(-1)).toMatchObject({ sURL: card().sURL, postTime: shown.toISOString(), ...slot })
})

test('a draft that is saved again, also in another list, stays a draft', async () => {
  await saveShare(editing, 'draft')
  editing.share.comment = 'Better words.'
  // `card()` is now the saved draft, so this is an update and not a first save.
  await saveShare(startEditing(card(), { list: 'feed' }), 'draft')
  expect([
    drafts.value.some(({ sURL }) => sURL === card().sURL),
    scheduled.value.some(({ sURL }) => sURL === card().sURL),
  ]).toEqual([true, false])
})

test('networks for which the comment is too long are turned off; without any network, nothing is sent', async () => {
  // 500 characters: too many for Twitter, but not for LinkedIn.
  editing.share.comment = 'word '.repeat(100)
  await saveShare(editing, 'date')
  expect(card().socialNetworks).toMatchObject({ LinkedIn: true, Twitter: false })

  // The article has been shared above, so a copy with another id and `shared` off takes the part
  // of a new one.
  editing = startEditing({ ...card(), auid: 'other', shared: false }, { list: 'feed' })
  Object.assign(editing.share, { comment: 'word '.repeat(100), socialNetworks: { Twitter: true } })
  const before = sent()
  expect(await saveShare(editing, 'date')).toBeUndefined()
  expect(sent()).toBe(before)
  expect(told().at(-1)).toContain(langDoc.service.chooseOneSocialNetwork)
})

// Case counts for a hashtag but not for a plain name: `#Acme` is added beside `#acme`, while `Acme
// Corp` is found within `acme corporation`. Brackets and plus signs count as plain characters, and
// an empty comment still gets the line break.
test.each([
  ['Great read', '#acme', 'Great read\r\n#acme'],
  ['Great read', '#a,#b', 'Great read\r\n#a #b'],
  ['All about #acme', '#Acme', 'All about #acme\r\n#Acme'],
  ['the acme corporation', 'Acme Corp', 'the acme corporation'],
  ['why (beta) matters', '(beta)', 'why (beta) matters'],
  ['', '#growth+', '\r\n#growth+'],
])('“%s” with the required %s becomes “%s”', (comment, tags, expected) => {
  const share = { auid: '1', comment, HashtagsAndMentions: tags.split(','), LockHashtagsAndMentions: true }
  expect(withMandatoryTags(share)).toBe(expected)
})

test('the user sees the tags that an organisation requires before the comment is sent', async () => {
  Object.assign(editing.share, { HashtagsAndMentions: ['#acme'], LockHashtagsAndMentions: true })
  // The first try only adds the tags and stops; the second finds them in place and sends.
  expect(await saveShare(editing, 'date')).toBeUndefined()
  expect([sent(), editing.share.comment]).toEqual([0, 'Worth ten minutes.\r\n#acme'])
  expect(await saveShare(editing, 'date')).toMatchObject({ kind: 'saved' })
})

test('an article doesn’t go to Instagram: an alert says so before anything is sent', async () => {
  editing.share.socialNetworks = { 'IG|||9': true, LinkedIn: true }
  await saveShare(editing, 'now')
  expect([sent(), told()]).toEqual([0, [langDoc.shareTools.igWarning]])
})

test('after a lost connection, the card is as it was and can be shared again', async () => {
  // The lookup of duplicates comes before the post, so the connection breaks with nothing sent.
  disconnect(path => path === '/getDuplicatesWithSingleMatchingSocialNetwork')
  expect(await saveShare(editing, 'week')).toEqual({ kind: 'lost' })
  expect([!!card().running, !!card().shared, sent()]).toEqual([false, false, 0])
  await vi.waitFor(() => expect(editing.share.comment).toBe('Worth ten minutes.'))
})

test('before the first share to Facebook, a notice says who sees it there; then the share tools open', async () => {
  const press = () => openShareTools(card(), { type: 'week', position: 0 }, editing.host)
  const [page] = Object.values(user.settings.socialNetworks!.Facebook!.accounts!)
  Object.assign(page!, { persDefault: true, profDefault: true })
  // Not awaited yet: the press ends only after the notice and the share tools are closed below.
  const pressed = press()
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  popups[0]!.close()
  await vi.waitFor(() => expect(modals).toHaveLength(1))
  expect(sent()).toBe(0)
  closeAllModals()
  await pressed

  await press()
  expect(sent()).toBe(1)
})

test('with a comment for each network, a refusal is told once, and the next try is for all that is left', async () => {
  const comments = { LinkedIn: 'Mine', Twitter: 'test:fakeLink', Facebook: 'test:fakeLink' }
  // Comments go by network, targets by account: the one for `Facebook` serves `Facebook|||30911`.
  editing.share.networkSuggestedComments = comments
  editing.share.socialNetworks = { LinkedIn: true, Twitter: true, 'Facebook|||30911': true }
  const before = scheduled.value.length
  // LinkedIn is saved and the other two are refused for the same reason, so one share is added and
  // one alert shown; the next try is for just those two.
  expect(await saveShare(editing, 'date')).toBeUndefined()
  expect([scheduled.value.length, told().length]).toEqual([before + 1, 1])

  Object.assign(editing.share.networkSuggestedComments, { Twitter: 'Short', Facebook: 'Friendly' })
  expect(await saveShare(editing, 'date')).toMatchObject({ kind: 'saved' })
  expect(
    scheduled.value
      .slice(-3)
      .map(({ comment }) => comment)
      .sort(),
  ).toEqual(['Friendly', 'Mine', 'Short'])
})
