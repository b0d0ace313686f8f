/*
 * Creates the report controllers for signed-in test users and checks that their figures agree with
 * one another and with the history of shares. `open` prepares the session and its settings before
 * it creates a controller, and `ready` waits until that controller's report has loaded. The days
 * come from the shared, reactive `reportRange`: it is set again before each test, so a test may
 * change it, which makes open reports load anew. The year's cards and the query parameters are
 * checked without a report controller.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick, reactive } from 'vue'
import { clicksOf } from '@/articles/card/share/shareHistory'
import type { Share } from '@/articles/types/Share'
import { allTexts, setInitLang } from '@/session/LangService'
import { routerWith } from '@/session/testing'
import { loadSettings, reportRange } from '@/session/UserData'
import { getHistory, history } from '@/shares/ShareArticleService'
import type { MenuItem } from '@/ui/menus/MenuItem'
import { disconnect, reconnect, signInAs } from '@server/testing'
import { TopArticlesCtrl } from './articles/TopArticlesCtrl'
import { LeadersCtrl } from './leaders/LeadersCtrl'
import { InsightsCtrl } from './overview/InsightsCtrl'
import type { Responses } from './records'
import { reviewCards } from './review/cards'
import { yearSummary, type YearInReviewSummary } from './review/summary'
import { buildQueryParams } from './Stats'

/**
 * A date in UTC such as 2026-03-05: the first ten characters of the ISO text.
 */
const day = (daysAgo: number) => new Date(Date.now() - daysAgo * 86_400_000).toISOString().slice(0, 10)

/**
 * The session must be complete before `create` runs, so that comes last. `reactive` unwraps the
 * refs in the controller, which lets tests read `VM.report.phase` without `.value`.
 */
async function open<T extends object>(name: Parameters<typeof signInAs>[0], create: () => T) {
  routerWith()
  await signInAs(name)
  await setInitLang()
  await allTexts()
  await loadSettings()
  return reactive(create())
}

// The figures of shares stop changing after some days.
beforeEach(() => void Object.assign(reportRange, { chartStartDate: day(60), chartEndDate: day(12) }))

/**
 * A report that fails doesn't end the waiting early: it runs into the limit of ten seconds.
 */
const ready = (VM: { report: { phase: string } }) => vi.waitUntil(() => VM.report.phase === 'ready', 10_000)

test('the total is the sum of its parts, and agrees with the history of the same days', async () => {
  const VM = await open('member', InsightsCtrl)
  await ready(VM)
  const { summary } = VM.report.answer!
  // `extraNetworks` has no likes or comments, so a missing figure counts as 0.
  const total = (parts: Partial<Responses>[], key: keyof Responses) =>
    parts.reduce((sum, figures) => sum + (figures[key] ?? 0), 0)
  const { article, extraNetworks, facebook, image, instagram, linkedIn, pdf, text, twitter, video } = summary
  for (const key of ['shares', 'clicks', 'likes', 'comments'] as const) {
    // Zeros would make the two sums below agree without proving anything.
    expect(summary[key]).toBeGreaterThan(0)
    expect(total([article, pdf, video, image, text], key)).toBe(summary[key])
    expect(total([linkedIn, facebook, twitter, instagram, extraNetworks], key)).toBe(summary[key])
  }
  await getHistory(day(60), day(12))
  const posts = history.value.filter(({ contactShare, deviceShare }) => !contactShare && !deviceShare)
  // `clicksOf` gives a text. Without its non-digits, one like "1,234" is read as 1234.
  const clicks = (share: Share) => parseInt(clicksOf(share).replace(/\D/g, ''), 10)
  expect(posts.reduce((sum, share) => sum + clicks(share), 0)).toBe(summary.clicks)
  // An article’s own figures include those of all users.
  const articles = posts.filter(({ statistics }) => statistics)
  expect(articles.filter(share => clicks(share) > share.statistics!.clicks!)).toEqual([])
  // Without enough articles, the empty list above would mean little.
  expect(articles.length).toBeGreaterThan(10)
})

test('points, interests and trending content come from the same shares', async () => {
  const VM = await open('member', InsightsCtrl)
  const leaders = reactive(LeadersCtrl())
  const top = reactive(TopArticlesCtrl())
  await Promise.all([VM, leaders, top].map(ready))
  const { clicks, comments, likes, shares } = VM.report.answer!.summary
  // One point for each share and response: 10 shares, 20 clicks, 5 likes and 1 comment would give
  // 36.
  expect(leaders.currentLeader!.score).toBe(shares + clicks + likes + comments)
  const own = top.report.answer!.filter(({ fromClient }) => !fromClient)
  expect(own.reduce((sum, { userClicks = 0 }) => sum + userClicks, 0)).toBe(clicks)
  expect(own.every(({ orgClicks = 0, userClicks = 0 }) => orgClicks >= userClicks)).toBe(true)
})

const choose = (items: MenuItem[], text: string) => items.find(item => item.text === text)!.act()

test('the leaders of a group are ranked among themselves', async () => {
  const VM = await open('member', LeadersCtrl)
  await ready(VM)
  const all = VM.ranked.map(({ uuid }) => uuid)
  const [, ...groups] = VM.filters().map(({ text }) => text)
  expect(groups).toEqual([...groups].sort())
  choose(VM.filters(), 'Private clients')
  // The report's watcher reacts to the chosen group only after this tick.
  await nextTick()
  expect([VM.report.phase, VM.ranked]).toEqual(['loading', []])
  await ready(VM)
  expect(VM.ranked.map(({ group, rank }) => [group, rank])).toEqual(VM.ranked.map((_, n) => ['Private clients', n + 1]))
  expect(VM.ranked.length).toBeLessThan(all.length)
})

test('a trending post is listed once, and the list is sorted by responses and filtered by owner', async () => {
  const VM = await open('member', TopArticlesCtrl)
  await ready(VM)
  expect(new Set(VM.articles.map(({ groupId }) => groupId)).size).toBe(VM.articles.length)
  choose(VM.order.choices(), 'Most Clicks')
  const clicks = VM.articles.map(post => post.clicks!)
  expect(clicks).toEqual([...clicks].sort((a, b) => b - a))
  VM.turn(1)
  choose(VM.content.choices(), 'My content')
  // Another filter leads back to the first page and drops the chosen order.
  expect([VM.isFirst, VM.order.chosen]).toEqual([true, undefined])
  expect(VM.articles.some(({ fromClient }) => fromClient)).toBe(false)
})

test('the review of a year has the first few cards of each kind that apply', async () => {
  await open('member', () => ({}))
  const summary = yearSummary()!
  const names = (changes: Partial<YearInReviewSummary>) =>
    reviewCards({ ...summary, ...changes }).map(({ name }) => name)
  // Of 100 users, rank 15 is just within the best 15 %, and rank 16 is just outside.
  const standing = { total: 9, average: 4, count: 100 }
  const { articles, ...shares } = summary.shares!
  expect(articles).toBeGreaterThan(0)

  const best = { ...standing, rank: 15 }
  const awards = { clickShare: { ...best, ratio: 9 }, repeatReaders: best, readers: { ...best, totalPreviousYear: 9 } }
  // At least three awards apply, but only the first two are kept, so the one for readers is
  // missing.
  expect(names(awards).slice(-2)).toEqual(['Clicks per share', 'Repeat readers'])
  const second = { ...standing, rank: 16 }
  expect(names({ readers: { ...second, totalPreviousYear: 0 } })).not.toContain('Readers')

  // Four articles are one too few for the user's own best article, so the organisation's takes its
  // place.
  expect(names({ shares: { ...shares, articles: 4 } })[0]).toBe('Most popular article in your organization')
  expect(names({ shares: { ...shares, articles: 3, total: 3 } }).at(-1)).toBe('Share more')
  const network = (networkPerformance: YearInReviewSummary['networkPerformance']) =>
    reviewCards({ ...summary, networkPerformance }).find(({ name }) => name === 'Favourite network')
  expect(network({ LinkedInShares: 10, LinkedInClicks: 5 })).toBeUndefined()
  // Twitter has 6 clicks for 3 shares, LinkedIn 5 for 10. Thus Twitter is the favourite, with 2
  // clicks per share.
  expect(
    network({ LinkedInShares: 10, LinkedInClicks: 5, TwitterShares: 3, TwitterClicks: 6 })?.figures?.[2]?.value,
  ).toBe('2')
})

test('after the days change, the old figures are gone until the new ones are loaded', async () => {
  const VM = await open('member', InsightsCtrl)
  await ready(VM)
  const before = VM.report.answer!.summary.clicks
  // One lost request is enough to make the whole report fail.
  disconnect(path => path === '/getOfferSummary')
  reportRange.chartStartDate = day(30)
  await vi.waitUntil(() => VM.report.phase === 'failed', 10_000)
  expect(VM.cards).toBeUndefined()
  reconnect()
  await VM.report.load()
  // The range now begins 30 days ago instead of 60, so it must hold fewer clicks.
  expect(VM.report.answer!.summary.clicks).toBeLessThan(before)
})

test('a user without shares in these days is told apart from a user who never shared', async () => {
  const VM = await open('newcomer', InsightsCtrl)
  await ready(VM)
  expect(VM.report.answer).toMatchObject({ isEmpty: true, hasPosted: false })
  const other = await open('member', InsightsCtrl)
  Object.assign(reportRange, { chartStartDate: '2001-01-01', chartEndDate: '2001-01-02' })
  await ready(other)
  expect(other.report.answer).toMatchObject({ isEmpty: true, hasPosted: true })
})

test('days are whole days in the device’s time zone, also when its clocks change in between', () => {
  vi.stubEnv('TZ', 'Europe/Paris')
  // The offsets are the minutes from local time to UTC, so they are negative east of Greenwich.
  // Month 2 is March: on the 5th Paris is one hour ahead, and on 10 April two.
  expect(buildQueryParams(new Date(2026, 2, 5, 23, 30), '2026-04-10')).toEqual({
    sd: '2026-03-05',
    sdtz: -60,
    ed: '2026-04-10',
    edtz: -120,
  })
  vi.unstubAllEnvs()
})
