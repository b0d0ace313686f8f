/*
 * Checks what the bar under a card says about a share and which buttons it offers. `shareBar` is
 * called with an article and the list it stands in, and its state, share, edit and related parts
 * are compared; `shareState` and `resultOfPress` are also tested directly. The samples build on
 * each other, from an unshared article to a share and a posted one, and a test adds just the
 * fields it is about. Tests change the global `user`, whose settings are loaded again before each
 * one.
 */
import { beforeAll, beforeEach, describe, expect, test } from 'vitest'
import { setInitLang } from '@/session/LangService'
import { root } from '@/session/root'
import { setSettings, user } from '@/session/UserData'
import { samplePeople } from '@server/sample/people'
import type { SampleName } from '@server/sample/person'
import type { CardHost } from '../../types/CardHost'
import type { CardItem } from '../../types/CardItem'
import { shareBar, resultOfPress } from './shareBar'
import { inWords, shareState } from './shareState'

/**
 * The time zone is fixed to UTC so that 15:05Z reads as "3:05pm" wherever the tests run.
 */
function actAs(name: SampleName) {
  setSettings(samplePeople().get(name)!.settings)
  user.settings.profile!.timezone = 'UTC'
  user.settings.allowTimezone = true
}

// The texts that the first page loads are enough.
beforeAll(() => setInitLang())
// Several tests overwrite parts of the settings, such as the networks or `entTools`, so each
// starts from the member's settings again.
beforeEach(() => {
  actAs('member')
})

const article: CardItem = {
  auid: '1',
  sURL: 's1',
  Title: 'Found',
  Link: 'https://a.example',
  sharingPermissions: { social: true, email: true, sms: true },
}
/**
 * Far enough ahead to count as still to come, but before the year 2100, after which `isPlanned` no
 * longer takes a date for a real one.
 */
const at = '2030-01-05T15:05:00Z'
/**
 * `date`, `time` and `postTime` all name the same moment as `at`; a test that moves the share
 * changes only `postTime`.
 */
const share: CardItem = {
  ...article,
  shared: true,
  date: '05 January, 2030',
  time: '15:05',
  postTime: at,
  socialNetworks: { LinkedIn: true },
}
const posted: CardItem = { ...share, posted: true }

/**
 * The member never sees this `postLabel`, but "Share this week"; it appears once the user acts for
 * an owner, as the test of the owner's schedule shows.
 */
const feed: CardHost = { list: 'feed', view: 'All', allowShare: true, postLabel: 'Recommend' }
const history: CardHost = { list: 'history' }
const schedule: CardHost = { list: 'schedule' }
const recommended: CardHost = { list: 'recommended', postLabel: 'Recommended' }
const drafts: CardHost = { list: 'drafts' }
const review: CardHost = { list: 'yearInReview', allowShare: true }
const notices: CardHost = { list: 'notifications', allowShare: true }
const top: CardHost = { list: 'topPosts', allowShare: true }

/**
 * A share that is planned according to the counts alone, while the article itself isn't marked as
 * shared.
 */
const due = { articleSharedCounts: { scheduledAt: at } }
/**
 * SMS stays permitted, so the label "Share by Email" also shows that e-mail comes before it.
 */
const onlyEmail = { sharingPermissions: { social: false, email: true, sms: true } }

test('a button that only opens an article isn’t called sharing', () => {
  // Label and `about` are joined so that both are checked together: the verb has to change to
  // "View" while the title stays.
  const name = (card: CardItem) => {
    const { share, state } = shareBar(card, feed)
    return `${state?.label} ${share?.about}`
  }
  expect([name(article), name({ ...article, readOnly: true })]).toEqual(['Share this week Found', 'View Found'])
})

// Many rows carry two facts at once and settle which one wins. A shared article with a future
// `activeDate` still shows its time, not "View", and a planned date in the counts beats
// `readOnly`. The same posted share is "history" in three lists, while the organisation's article,
// marked with `client`, shows its date.
test.each<[string, CardHost, CardItem, string]>([
  ['not shared yet', feed, article, 'Share this week'],
  ['for e-mail only', feed, { ...article, ...onlyEmail }, 'Share by Email'],
  ['to read only', feed, { ...article, readOnly: true }, 'View'],
  ['not active yet', feed, { ...article, activeDate: at }, 'View'],
  ['shared, then closed', feed, { ...share, activeDate: at }, 'Jan 5 3:05pm'],
  ['an unfinished one', feed, { ...article, draft: true }, 'Draft saved'],
  ['being saved', feed, { ...share, running: true }, 'Jan 5 3:05pm'],
  ['waiting for compliance', feed, { ...share, compliant: 0 }, 'Pending Approval ...'],
  ['waiting among recommended ones', recommended, { ...article, compliant: 0 }, 'Pending Approval ...'],
  ['being checked', feed, { ...share, checkCompliance: true }, 'Processing'],
  ['rejected', feed, { ...share, compliant: 2 }, 'Not Compliant'],
  [
    'planned only for a page that is gone',
    feed,
    { ...share, socialNetworks: { 'LinkedIn|||1': true } },
    'Can’t be posted',
  ],
  ['published at once', feed, { ...share, postNow: true }, 'Shared'],
  ['on the schedule', schedule, share, 'Jan 5 3:05pm'],
  ['without an exact moment', schedule, { ...share, postTime: undefined }, ''],
  ['recommended by a delegate', recommended, { ...share, delegateRec: true }, 'Add to schedule'],
  ['published', history, posted, 'history'],
  ['published, in the notifications', notices, posted, 'history'],
  ['the user’s best of the year', review, posted, 'history'],
  ['the organisation’s best of the year', review, { ...share, client: true }, 'Jan 5 3:05pm'],
  ['scheduled, whatever else is true', feed, { ...article, ...due, readOnly: true }, 'Jan 5 3:05pm'],
])('a share %s says so', (_, host, item, label) => {
  const { state } = shareBar(item, host)
  // A history state is recognised by its kind when it has no label. Any other state without a
  // label gives '', which is what the share without an exact moment expects.
  expect(state?.label || (state?.kind === 'history' ? 'history' : '')).toBe(label)
})

// The wording has to follow `due`: the moment in 2030 gives true and "Scheduled", the one in 2020
// gives false and "shared".
test('what is planned is never called shared', () => {
  const shown = (postTime: string) => shareState({ ...share, postTime }, feed)!
  expect([shown(at), shown('2020-01-05T15:05:00')].map(state => [state.due, inWords(state)])).toEqual([
    [true, 'Scheduled Jan 5 3:05pm'],
    [false, 'shared Jan 5 3:05pm'],
  ])
})

test('an article whose share has gone out can only be shared again, unless it is withdrawn', () => {
  const past = { ...share, postTime: '2020-01-05T15:05:00Z' }
  // The target of the share button and the text of the edit button; `undefined` means that the
  // button is missing.
  const names = (item: CardItem) => {
    const { edit, share } = shareBar(item, feed)
    return [share?.leadsTo, edit?.text]
  }
  expect(names(share)).toEqual(['openShareTools', 'Edit & share'])
  // The past moment is enough: the result is the same with and without the `posted` flag.
  for (const item of [past, { ...past, posted: true }]) expect(names(item)).toEqual([undefined, 'Share again'])
  // A share that still waits for approval hasn't gone out, even if its moment has passed, so it
  // keeps both buttons.
  expect(names({ ...past, compliant: 0 })).toEqual(['openShareTools', 'Edit & share'])
  expect(names({ ...past, hasUnscheduled: true })).toEqual([undefined, undefined])
})

test('a waiting share says when it will go out, if that is still to come', () => {
  const when = (host: CardHost, item: CardItem) => shareBar(item, host).state?.when
  const proposed = { ...share, delegateRec: true }
  expect(when(schedule, { ...share, compliant: 0 })).toBe('Jan 5 3:05pm')
  expect(when(recommended, proposed)).toBe('Jan 5 3:05pm')
  // One moment is past and the other lies after 2100, the mark of a recommendation without a
  // certain date. Neither is shown as a time.
  for (const postTime of ['2020-01-05T15:05:00Z', '2103-01-05T15:05:00Z'])
    expect(when(recommended, { ...proposed, postTime })).toBeUndefined()
})

// The feed and the list of recommended shares must agree here, although their `postLabel` differs.
// `toMatchObject` checks just the three fields named and ignores the rest of the state.
test('what a delegate recommends doesn’t count as scheduled', () => {
  user.oid = 'u-owner'
  for (const host of [recommended, feed])
    expect(shareBar({ ...share, delegateRec: true }, host).state).toMatchObject({
      kind: 'recommended',
      label: 'Recommended',
      when: 'Jan 5 3:05pm',
    })
})

// The order of the steps matters: approval is required from the start, and the published shares
// are checked before any network is approved, which shows that they don't wait for it.
test('a share waits for the approval of a profile, but not of a page, nor when it is published', () => {
  user.approvalRequired = true
  const published = { ...posted, postNow: true }
  expect([feed, notices, review].map(host => shareState(published, host)?.kind)).toEqual([
    'sharedNow',
    'history',
    'history',
  ])
  expect(shareState(share, feed)?.label).toBe('Profile Pending')
  // A key with "|||" and an id stands for a page, the plain network name for the profile. The same
  // share to a page is simply dated, with the approval still outstanding.
  expect(shareState({ ...share, socialNetworks: { 'LinkedIn|||20114': true } }, feed)?.kind).toBe('dated')
  // Approving the network of the profile ends the waiting, though `approvalRequired` stays on.
  user.approvedNetworks = { LinkedIn: true }
  expect(shareState(share, feed)?.kind).toBe('dated')
})

describe('the buttons of each list', () => {
  // Writes the bar as one string, for example "share:openShareTools edit:openShareTools". Missing
  // buttons are filtered out, so '' means that there are none.
  const buttons = (host: CardHost, item: CardItem, modern = false) => {
    const { share, edit, related } = shareBar(item, host, modern)
    return [share && `share:${share.leadsTo}`, edit && `edit:${edit.leadsTo}`, related && 'related']
      .filter(Boolean)
      .join(' ')
  }

  // For the top articles, `fromClient` makes the difference: with it the card offers sharing and
  // editing, without it only related articles. Hidden articles and a contact's articles get no
  // buttons even though their hosts allow sharing.
  test.each<[string, CardHost, CardItem, string]>([
    ['the feed', feed, article, 'share:openShareTools edit:openShareTools'],
    ['an article to read', feed, { ...article, readOnly: true }, 'share:readArticle'],
    ['a share published now', feed, { ...share, postNow: true }, 'share:openShareTools'],
    ['a draft', feed, { ...article, draft: true }, 'edit:openShareTools'],
    ['the hidden articles', { ...feed, view: 'Previously Hidden Articles' }, article, ''],
    ['a contact’s articles', { list: 'contact', allowShare: true, foot: {} }, article, ''],
    ['the schedule', schedule, share, 'share:openShareTools edit:openShareTools'],
    ['the recommended shares', recommended, share, 'share:scheduleRecommended edit:openShareTools'],
    ['the drafts', drafts, { ...article, draft: true }, 'edit:openShareTools'],
    ['the history', history, posted, ''],
    [
      'the organisation’s best of the year',
      review,
      { ...article, client: true },
      'share:openShareTools edit:openShareTools',
    ],
    ['the user’s best of the year', { ...review, allowShare: false }, posted, ''],
    [
      'a top article of the organisation',
      top,
      { ...article, fromClient: true },
      'share:openShareTools edit:openShareTools',
    ],
    ['another top article', top, share, 'related'],
    ['a list without settings', { list: 'feed' }, article, 'share:openShareTools'],
  ])('%s', (_, host, item, expected) => expect(buttons(host, item)).toBe(expected))

  // Same list and same share, only the third argument differs.
  test('a published share in the notifications can be edited on the modern card only', () => {
    expect([buttons(notices, posted), buttons(notices, posted, true)]).toEqual(['', 'edit:openShareTools'])
  })

  test('a delegate can only look at an owner’s schedule', () => {
    Object.assign(user, { oid: 'u-owner' })
    expect(buttons(schedule, share)).toBe('')
    // Only the buttons go: the owner's share still shows when it is due.
    expect(shareBar(share, schedule).state?.kind).toBe('dated')
    expect(shareBar(article, feed).state?.label).toBe('Recommend')
  })
})

// Takes the channels away one by one. Without networks a press leads to e-mail, without e-mail to
// SMS, and without SMS it just opens the article. The edit button still opens the share tools when
// no network is left.
test('without a network to share to, the share button uses the next channel', () => {
  // This flag belongs to `root`, not to the settings that `beforeEach` loads, so the test sets it
  // back at its end.
  root.enterprise = true
  user.settings.socialNetworks = {}
  expect([resultOfPress(article, 'week'), resultOfPress(article, 'edit')]).toEqual(['deviceShare', 'openShareTools'])
  Object.assign(user.settings.entTools!, { allowEmail: false, allowAppEmail: false })
  expect(resultOfPress(article, 'week')).toBe('SMSShare')
  user.settings.entTools!.allowAppSMS = false
  expect(resultOfPress(article, 'week')).toBe('readArticle')
  // `networkSuggested` comes first: with every channel gone and the article marked as read only, a
  // press still leads to the alert instead of the article.
  expect(resultOfPress({ ...article, readOnly: true, networkSuggested: true }, 'week')).toBe('networkSuggestedAlert')
  root.enterprise = false
})
