/*
 * Exercises the article lists end to end: loading, paging, hiding, bookmarking, sorting and
 * searching, with answers from a test server. The lists are shared state in `content`, so local
 * data is set up anew before each test. A test that needs lists calls `getArticles` first or fills
 * `content` by hand, then reads them through `getArticleArr`, which hands out the held arrays
 * themselves. Several tests leave a request open while something else changes, to check what
 * becomes of a late answer.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { Stream } from '@/session/types/Stream'
import { loadAccountOwnersSettings, loadSettings, updateSettings, user } from '@/session/UserData'
import { signInAs, disconnect, reconnect, requests } from '@server/testing'
import type { Article } from '../types/Article'
import {
  bookmarkArticle,
  filterEngagement,
  getArticleArr,
  getArticles,
  getBookmarks,
  getHiddenArticles,
  getMoreArticles,
  initLocalData,
  isOutdated,
  removeArticles,
  removeBookmarkedArticleFromStreams,
  markOutdated,
  unhideArticle,
} from './Articles'
import { daysFromSince, wholeDaysSince } from './lists/daysBack'
import { mergeByRounds } from './lists/merge'
import { content } from './lists/state'
import { runSearch } from './search'

// The order matters: the settings belong to whoever is signed in, and the shuffling of streams
// depends on their `uuid`.
beforeEach(async () => {
  initLocalData()
  await signInAs('member')
  await loadSettings()
})

const keys = (articles: Article[]) => articles.map(({ auid }) => auid)
/**
 * Numbers start at 1: `listed('A', 3)` gives A1, A2 and A3.
 */
const listed = (sid: string, articles: number) =>
  Array.from({ length: articles }, (_, n): Article => ({ auid: `${sid}${n + 1}` }))

// Each pair is how many articles a stream has and how many it gives per round. In the first case,
// round one takes A1 to A3 and B1, round two A4 to A6 and B2; then B is empty and A goes on alone.
test.each<[string, Record<string, [articles: number, count: number]>, string]>([
  ['rounds go on while a stream has articles', { A: [10, 3], B: [2, 1] }, 'A1 A2 A3 B1 A4 A5 A6 B2 A7 A8 A9 A10'],
  ['a short stream gives what it has', { A: [5, 2], B: [1, 4] }, 'A1 A2 B1 A3 A4 A5'],
  ['a stream without a count gives one by one', { A: [2, 0], B: [2, 1] }, 'A1 B1 A2 B2'],
])('%s', (_, streams: Record<string, [articles: number, count: number]>, merged) => {
  const lists = Object.fromEntries(Object.entries(streams).map(([sid, [articles]]) => [sid, listed(sid, articles)]))
  const order = Object.entries(streams).map(([sid, [, count]]) => ({ sid, count, checked: true }) as Stream)
  // C has an article, but its stream isn't checked, so C1 must not turn up in the merged list.
  expect(keys(mergeByRounds({ ...lists, C: listed('C', 1) }, [...order, { sid: 'C' } as Stream]))).toEqual(
    merged.split(' '),
  )
})

// Below 12 hours the two functions differ: 11 hours are 0.1 days for the feed, but a whole day for
// a page. From 12 hours on they agree, and 36 hours, a day and a half, count as 2.
test.each([
  [11, 0.1, 1],
  [12, 1, 1],
  [36, 2, 2],
  [72, 3, 3],
])('a window of %d hours is one of %d days, for a page %d', (hours, days, forPage) => {
  // With the clock stopped, the window is exactly as long as stated when the functions read the
  // time.
  vi.useFakeTimers()
  const since = Date.now() - hours * 3_600_000
  expect([daysFromSince(since), wholeDaysSince(String(since))]).toEqual([days, forPage])
  vi.useRealTimers()
})

test('All can be scrolled through to its end, and shows nothing twice', async () => {
  const first = await getArticles('All', { daysAgo: 30 })
  expect(first?.daysAgo).toBe(30)
  let outcome = 'more'
  // A failed page would end this loop too, which is why the outcome is checked afterwards.
  while (outcome === 'more') ({ outcome } = await getMoreArticles('All'))

  const all = getArticleArr('All')
  expect(outcome).toBe('end')
  expect(all.length).toBeGreaterThan(400)
  expect(new Set(keys(all)).size).toBe(all.length)
  expect(keys(all).some(auid => auid.startsWith('s-sport'))).toBe(false)
})

// `replaceLists` merges All before it shuffles, so All keeps the order of the server's answer.
test('an interest stream is shuffled after All has been merged, a sequential one is in order', async () => {
  await getArticles('All')
  const course = getArticleArr('s-course').map(article => article.sequentialOrder)
  // `sort` works in place; without the copy, the list would be compared with itself.
  expect(course).toEqual([...course].sort((a, b) => a! - b!))
  expect(keys(getArticleArr('s-prof'))).not.toEqual(keys(getArticleArr('All').filter(({ sid }) => sid === 's-prof')))
})

test('an interest stream keeps its order after a new load, but other users see another one', async () => {
  // Without `reload`, the second call would return the held list and prove nothing about the
  // shuffle.
  const load = async () => keys((await getArticles('s-prof', { reload: true }))!.articles)
  const order = await load()
  expect(await load()).toEqual(order)
  await signInAs('listview')
  await loadSettings()
  const other = await load()
  expect(other).not.toEqual(order)
  // Sorted, both lists are equal: the other user gets the same articles, only in another order.
  expect([...other].sort()).toEqual([...order].sort())
})

test('fresh lists are shown again without shared articles; after changes, or 20 minutes, they are loaded again', async () => {
  await getArticles('s-news')
  const [shared, kept] = getArticleArr('s-news')
  // This marks the held article itself, so the next `getArticles` drops it from the list. The
  // server knows nothing of the mark, so a new load brings the article back.
  shared!.shared = true
  expect(keys((await getArticles('s-news'))!.articles)[0]).toBe(kept!.auid)

  markOutdated()
  expect(keys((await getArticles('s-news'))!.articles)[0]).toBe(shared!.auid)
  // Taking the first article out by hand shows where the next answer comes from: the held list
  // starts with `kept`, a new load with `shared`.
  getArticleArr('s-news').shift()
  expect(keys((await getArticles('s-news'))!.articles)[0]).toBe(kept!.auid)

  // Five seconds past the 20 minutes. Only `Date` is faked, so timers that a request may need keep
  // running.
  vi.useFakeTimers({ now: Date.now() + 20 * 60_000 + 5000, toFake: ['Date'] })
  expect(keys((await getArticles('s-news'))!.articles)[0]).toBe(shared!.auid)
  vi.useRealTimers()
})

test('of two loads at the same time, both callers get the answer of the later one', async () => {
  const answers = globalThis.fetch
  let release = () => {}
  // Holds back the first answer only; the second load passes it and finishes first.
  vi.spyOn(globalThis, 'fetch').mockImplementationOnce(async (...request) => {
    const answer = await answers(...request)
    await new Promise<void>(resolve => (release = resolve))
    return answer
  })
  const first = getArticles('All', { reload: true, daysAgo: 3 })
  const second = await getArticles('All', { reload: true, daysAgo: 14 })
  release()
  // The first load finds that it is no longer the latest, discards its own answer and waits for
  // the newer one. Otherwise its 3 days would overwrite the 14.
  expect(await first).toEqual(second)
  expect([content.daysAgo, getArticleArr('All')]).toEqual([14, second!.articles])
})

test('new articles follow all choices, also those that are still being saved or made meanwhile', async () => {
  await getArticles('All')
  await fetch('/sample/line?seconds=0.03')
  // The save is deliberately not awaited: the load itself has to wait for it before asking the
  // server.
  const unfollow = (sid: string) => {
    void updateSettings('articleStream toggle', ({ artStreams }) => (artStreams![sid]!.checked = false))
    markOutdated()
  }
  const asked = () => requests.filter(request => request === 'GET /getArticles').length
  unfollow('s-news')
  const loading = getArticles('All')
  // One request came from the first load, so the second means that the new load is now under way.
  // Polling every millisecond leaves time to unfollow another stream before the answer arrives.
  await vi.waitFor(() => expect(asked()).toBe(2), { interval: 1 })
  unfollow('s-prof')
  await loading
  // `content.order` comes from the server's answer, so it shows which choices the server had
  // received.
  const followed = content.order!.filter(({ checked }) => checked).map(({ sid }) => sid)
  expect([followed.includes('s-news'), followed.includes('s-prof'), isOutdated()]).toEqual([false, false, false])
})

test('a page that was asked for before the lists were loaded again is not added to them', async () => {
  await getArticles('All')
  const late = getMoreArticles('All')
  await getArticles('All', { reload: true })
  const held = getArticleArr('All').length
  // The page is dropped, yet the outcome is "more", so that scrolling can go on in the new lists.
  expect((await late).outcome).toBe('more')
  expect(getArticleArr('All')).toHaveLength(held)
})

test('articles asked for before the account changed don’t reach the next account', async () => {
  const late = getArticles('All')
  loadAccountOwnersSettings('u-somebody')
  loadAccountOwnersSettings(null)
  // `loadStreams` compares `latest.account` with its value at the start and answers nothing if it
  // has changed.
  expect(await late).toBeUndefined()
  expect(content.articles).toBeNull()
})

test('a load or page that failed can be tried again', async () => {
  disconnect()
  expect(await getArticles('All')).toBeUndefined()
  reconnect()
  const loaded = await getArticles('All')
  disconnect()
  // A failed page leaves the held articles as they were and still returns them.
  expect(await getMoreArticles('All')).toMatchObject({ outcome: 'failed', articles: loaded!.articles })
})

test.each([
  ['by its address', { Link: 'a' }, { Link: 'a', Image: 'other' }, true],
  ['not a link beside a video of the same picture', { Link: 'a', Image: 'i' }, { videoUrl: 'v', Image: 'i' }, false],
  ['a video without an address', { videoUrl: 'v', Image: 'i' }, { videoUrl: 'v' }, true],
  ['a picture', { Image: 'i' }, { Image: 'i' }, true],
  ['not any two comments', { comment: 'one' }, { comment: 'two' }, false],
  ['a comment', { comment: 'one', artid: '1' }, { comment: 'one', artid: '1' }, true],
])('the same article is found %s', (_, one, other, same) => {
  // The `auid`s differ, so a match must come from the content. The first comment in All is a
  // bystander that has to stay in every case.
  content.articles = {
    All: [
      { auid: 'x', comment: 'first' },
      { auid: '1', ...one },
    ],
    s: [{ auid: '2', ...other }],
  }
  // With `false` no request is made, and the lists have changed by the time the call returns, so
  // nothing is awaited.
  removeArticles({ auid: '2', sid: 's', ...other }, false)
  expect(content.articles.s).toEqual([])
  expect(content.articles.All).toHaveLength(same ? 1 : 2)
})

test('a hidden article leaves every list, and comes back', async () => {
  await getArticles('All')
  const video = getArticleArr('All').find(article => article.video)!
  const held = () => [getArticleArr('All').includes(video), getArticleArr('s-news').includes(video)]
  disconnect()
  const refused = removeArticles(video)
  // Checked before the refusal arrives: the article has to vanish at once.
  expect(held()).toEqual([false, false])
  // The array is evaluated from left to right, so `held` runs after the refusal has put the
  // article back.
  expect([await refused, ...held()]).toEqual([false, true, true])
  reconnect()
  expect([await removeArticles(video), ...held()]).toEqual([true, false, false])

  const [hidden] = (await getHiddenArticles())!
  // Hidden articles get an `auid` of their own, such as `hidden-0`, so titles are compared.
  expect(hidden?.Title).toBe(video.Title)
  const titles = async () => (await getArticles('s-news', { reload: true }))!.articles.map(({ Title }) => Title)
  expect(await titles()).not.toContain(video.Title)
  expect(await unhideArticle(hidden!)).toBe(true)
  expect(await unhideArticle(hidden!)).toBe(false)
  expect(await titles()).toContain(video.Title)
})

test('a bookmark remembers where it was made, and its sign disappears with it', async () => {
  await getArticles('All')
  const article = getArticleArr('All')[7]!
  // A copy is passed, because `bookmarkArticle` writes the position into the article it is given.
  await bookmarkArticle({ ...article }, true, 7, 'All')
  const [bookmark] = (await getBookmarks())!
  expect(bookmark).toMatchObject({ auid: article.auid, position: { index: 7, prevIndex: null, daysAgo: 30 } })
  expect(bookmark!.position!.activeStreams).toHaveLength(content.order!.filter(stream => stream.checked).length)

  await getArticles('All', { reload: true })
  const marked = () => getArticleArr('All').filter(entry => entry.bookmarked).length
  expect(marked()).toBe(1)
  await bookmarkArticle(bookmark!, false, 0, 'Bookmarks')
  // Removing the bookmark on the server leaves the sign in the held lists; this second step clears
  // it.
  removeBookmarkedArticleFromStreams(bookmark!)
  expect([marked(), await getBookmarks()]).toEqual([0, []])
})

test('articles with the most reactions come first; "Newest" sorts the held list', async () => {
  await getArticles('All')
  const clicks = filterEngagement('clicks').map(({ statistics }) => statistics!.clicks!)
  expect(clicks).toEqual([...clicks].sort((a, b) => b - a))
  // The same array comes back, now sorted in place, which the next lines rely on.
  expect(filterEngagement('Newest', 's-prof')).toBe(getArticleArr('s-prof'))
  const dates = getArticleArr('s-prof').map(({ CreatedOn }) => String(CreatedOn))
  expect(dates).toEqual([...dates].sort().reverse())
})

test('a search finds articles in a stream or in a group of them, and leaves the feed as it is', async () => {
  await getArticles('All')
  const before = getArticleArr('All')
  const inStream = await runSearch({ sid: 's-markets', interests: ['gold'] })
  expect(inStream).not.toHaveLength(0)

  // The cast is needed because a search can also answer with a word, such as 'blocked'.
  const inGroup = (await runSearch({ sid: 'ALL', interests: ['pensions'], lang: 'en' })) as Article[]
  expect(inGroup).not.toHaveLength(0)
  expect(getArticleArr('All')).toBe(before)
  expect(inGroup.every(article => article.searched && /pension/i.test(JSON.stringify(article)))).toBe(true)
  expect(await runSearch({ sid: 'ALL', interests: ['zebra crossing'] })).toEqual([])
  expect(await runSearch({ sid: 'ALL', interests: ['https://blocked.example/story'] })).toBe('blocked')
  expect(user.settings.uuid).toBe('u-member')
})
