/*
 * Checks how feeds are loaded, held and refreshed, how sites are searched for feeds, and how links
 * are taken out of descriptions. The loaded feeds are shared state of the module, so counting
 * requests shows whether an answer came from there or from the server.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { loadSettings, user } from '@/session/UserData'
import { requests, signInAs } from '@server/testing'
import { getResearchArticles } from './ArticleResearch'
import { checkRSS, getArticles, getRSSRefreshDate, removeArticles } from './RSSService'

const HOUR = 3_600_000

beforeEach(async () => {
  await signInAs('member', 2 * HOUR)
  await loadSettings()
})
// Restores the clock even after a failed test, since the tests that fake it don't do so
// themselves.
afterEach(() => vi.useRealTimers())

const asked = () => requests.filter(request => request === 'GET /getRSSArticles').length

test('feeds are loaded once an hour, when a feed was added, or on request; hidden articles stay away', async () => {
  const [post, city, quiet] = user.settings.RSS!.map(feed => feed.link) as [string, string, string]
  const feeds = (await getArticles(true))!
  // A feed without articles still has an empty list. That counts as loaded; a missing list would
  // cause a new request each time.
  expect([feeds[post]!.length, feeds[city]!.length, feeds[quiet]]).toEqual([30, expect.any(Number), []])

  const article = feeds[post]![0]!
  await removeArticles(article)
  expect((await getArticles())![post]).not.toContain(article)
  expect(asked()).toBe(1)
  // The new feed has no list yet, so the held feeds no longer count as fresh.
  user.settings.RSS!.push({ title: 'Field Notes', link: 'https://fieldnotes.example/feed.xml' })
  await getArticles()
  expect(asked()).toBe(2)

  // Exactly one hour is already too old, as freshness requires less than that.
  vi.useFakeTimers({ now: Date.now() + HOUR, toFake: ['Date'] })
  const titles = (await getArticles())![post]!.map(({ Title }) => Title)
  expect(titles).not.toContain(article.Title)
  expect(asked()).toBe(3)
})

test('the time of the last update names the weekday unless it was today', async () => {
  // Months count from 0, so this is 5 May 2026, a Tuesday.
  vi.useFakeTimers({ now: new Date(2026, 4, 5, 9, 7), toFake: ['Date'] })
  await getArticles(true)
  expect(getRSSRefreshDate()).toBe('9:07am')
  // The 5th again, but of June: the whole date must be compared, not just the day.
  vi.setSystemTime(new Date(2026, 5, 5))
  expect(getRSSRefreshDate()).toBe('9:07am Tuesday')
})

test('a site is asked for its feeds', async () => {
  const sites = ['https://www.harborpost.example/money', 'fieldnotes.example', 'northlight.example']
  // `Promise.all` keeps the order of the sites, so the last one has no feeds.
  expect((await Promise.all(sites.map(checkRSS))).map(found => found?.length)).toEqual([3, 1, 0])
  expect(await checkRSS('blocked.example')).toBe('domainBlocked')
})

test('descriptions of articles about a lead keep the texts of their links', async () => {
  const [article] = (await getResearchArticles('Ada Berg', 'Berg & Sons'))!
  // Only the tags go; the words between them stay in the sentence.
  expect(article!.Description).toBe('A portrait in Morning Shift: how Ada Berg works, and why it is noticed.')
})
