/*
 * Drives the feed's controller without its components, against a sample server. Tests sign in a
 * sample user, build the controller through `open` or `show`, which await `init`, and then read
 * its reactive state. `requests` shows what has really been fetched, while `disconnect` and
 * `reconnect` take the server away and bring it back. Dialogs, the kept articles, the current
 * notification and the intents on `root` are shared by the whole module, so they are reset before
 * each test. Work that `init` starts without awaiting it is caught with `vi.waitFor`.
 */
import { promiseTimeout } from '@vueuse/core'
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { defineComponent, nextTick, reactive, type UnwrapNestedRefs } from 'vue'
import * as Articles from '@/articles/content/Articles'
import type { Article } from '@/articles/types/Article'
import type { CardItem } from '@/articles/types/CardItem'
import { current } from '@/notifications/NotificationService'
import { get, post } from '@/session/http'
import { langDoc, setInitLang } from '@/session/LangService'
import { go, routeParams } from '@/session/navigation'
import { popups } from '@/session/popups'
import { root } from '@/session/root'
import { routerWith } from '@/session/testing'
import type { Stream } from '@/session/types/Stream'
import { loadSettings, user } from '@/session/UserData'
import { closeAllModals, modals, openModal } from '@/ui/dialogs/modals'
import type { SampleName } from '@server/sample/person'
import { disconnect, reconnect, replaceAnswer, requests, signInAs } from '@server/testing'
import { ArticleShareCtrl, type FeedParams } from './ArticleShareCtrl'
import { keepPlace, placeOf } from './list/keptPlace'
import { limitCards } from './sections/sections'

const router = routerWith({ name: 'main.articles', path: '/articles/:streamName?', component: {} })

beforeAll(setInitLang)
// The array of dialogs is emptied in place, because other modules hold the same array.
beforeEach(async () => {
  await router.push('/articles')
  modals.splice(0)
  Articles.initLocalData()
  current.value = undefined
  // An intent left over from one test would be followed by the `init` of the next one.
  Object.assign(root, {
    sysGenNotification: false,
    streamIntent: null,
    articleIntent: null,
    streamSubModalIntent: null,
  })
})

/**
 * The settings must be there before a controller is made, since `ArticleShareCtrl` reads
 * `user.settings` as soon as it is called.
 */
async function signedIn(who: SampleName) {
  await signInAs(who)
  await loadSettings()
}

/**
 * Begins a new visit. The parameters go to the controller only, so `routeParams()` stays empty
 * until the controller itself navigates.
 */
async function open(given: FeedParams = {}) {
  await go('main.articles', {}, true)
  return show(given)
}

/** Like a reload, which shows the same visit. */
async function show(given: FeedParams): Promise<UnwrapNestedRefs<ReturnType<typeof ArticleShareCtrl>>> {
  // `reactive` unwraps the refs, so that tests read `VM.cards` and not `VM.cards.value`, as the
  // components do.
  const VM = reactive(ArticleShareCtrl(given))
  await VM.init()
  return VM
}

/**
 * Entries look like `POST /updateSettings`; comparing the end of each one ignores the method.
 */
const sent = (path: string) => requests.filter(request => request.endsWith(path)).length

test('a stream shows more cards and loads more pages, to its end or to about a hundred', async () => {
  await signedIn('member')
  const VM = await open({ streamName: 'Professional' })
  expect([VM.view.artType, VM.cards.length, VM.list.articles.length]).toEqual(['s-prof', 18, 35])

  await VM.loadMore()
  // 18 + 6 = 24 cards still fit into the 35 articles that have been loaded, so no request is
  // needed.
  expect([VM.cards.length, sent('/getMoreArticles')]).toEqual([24, 0])
  while (VM.canLoadMore) await VM.loadMore()
  // An `auid` that came with two pages would make the set smaller than the list.
  expect(new Set(VM.cards.map(({ auid }) => auid)).size).toBe(VM.cards.length)
  // 105 cards are the first 35 articles and two more pages of 35.
  expect([VM.cards.length, sent('/getMoreArticles')]).toEqual([105, 2])

  const course = await open({ filter: 's-course' })
  while (course.canLoadMore) await course.loadMore()
  expect(course.cards).toHaveLength(10)
})

test('a page that couldn’t be loaded can be tried again', async () => {
  await signedIn('member')
  const VM = await open({ filter: 's-prof' })
  disconnect(path => path === '/getMoreArticles')
  // The loop ends although the server has more: a failed page makes `canLoadMore` false until it
  // is tried again.
  while (VM.canLoadMore) await VM.loadMore()
  expect([VM.cards.length, VM.list.pageFailed]).toEqual([35, true])

  reconnect()
  await VM.list.retryPage()
  // The retried page brings the articles from 35 to 70. The 42 cards are 18 plus four steps of 6.
  expect([VM.cards.length, VM.list.articles.length, VM.canLoadMore]).toEqual([42, 70, true])
})

test('a feed that couldn’t be loaded says so and can be tried again', async () => {
  await signedIn('listview')
  disconnect()
  const VM = await open()
  expect([VM.list.phase, VM.cards]).toEqual(['failed', []])
  reconnect()
  // `init` can run again on the same controller; this is how a whole feed is tried again.
  await VM.init()
  expect([VM.list.phase, VM.list.articles.length > 200]).toEqual(['ready', true])
})

test.each<FeedParams>([{ filter: 'All' }, { filter: 's-prof' }, { filter: 'RSS-0' }])(
  'the articles of %o stay when they can’t be loaded again',
  async given => {
    await signedIn('member')
    const VM = await open(given)
    // A copy, so that the comparison below would notice a change made to the list in place.
    const before = [...VM.list.articles]
    const time = VM.filters.articleSinceDate
    disconnect()
    // Two periods are asked for at once and both fail; neither may leave its label or an empty
    // list behind.
    await Promise.all([VM.filters.loadSince(3), VM.filters.loadSince(1)])
    expect([VM.list.phase, VM.filters.articleSinceDate, VM.list.articles]).toEqual(['ready', time, before])
    // Shared articles leave the list when it is opened again.
    const toShare = (articles: Article[]) => articles.filter(({ shared }) => !shared)
    // The server is still away here, so a new controller can only show articles that the client
    // has kept.
    expect(toShare((await open(given)).list.articles)).toEqual(toShare(before))
    reconnect()
  },
)

test('a list that is empty for the chosen period suggests another one', async () => {
  await signedIn('member')
  const VM = await open({ filter: 's-news' })
  const message = () => JSON.stringify(VM.getNoArticlesMsg())
  expect(message()).not.toContain('date range')
  // 0.1 days stand for one hour. Only a period shorter than `USUAL_DAYS` counts as narrow and
  // brings the hint about the date range.
  await VM.filters.loadSince(0.1)
  expect([VM.list.articles, message()]).toEqual([[], expect.stringContaining('date range')])
})

test('the chosen period applies to the list and its pages, and puts the newest first again', async () => {
  await signedIn('member')
  const VM = await open({ filter: 's-markets' })
  // Sorted by clicks first, so that the return to `Newest` below is a real change.
  VM.list.filterSIForArticles('clicks')
  const all = VM.list.articles.length

  await VM.filters.loadSince(3)
  // The smallest date belongs to the oldest article, whose age decides whether the whole list is
  // within the period.
  const age = Date.now() - Math.min(...VM.list.articles.map(({ CreatedOn }) => Date.parse(String(CreatedOn))))
  // The extra 0.1 days, about 2.4 hours, are tolerance for articles at the edge of the period.
  expect(age).toBeLessThan(3.1 * 86_400_000)
  expect(VM.list.articles.length).toBeLessThan(all)
  expect([VM.filters.articleSinceDate, VM.list.engmntSortType]).toEqual(['From The Past 3 Days', 'Newest'])

  Articles.initLocalData()
  // `show` doesn't navigate, so the period of three days is still kept for this visit. As the
  // local articles are gone, the list has to be loaded with it.
  const again = await show({ filter: 's-markets' })
  expect([again.filters.articleSinceDate, again.list.articles.length]).toEqual([
    'From The Past 3 Days',
    VM.list.articles.length,
  ])

  // A sort that is chosen while the articles are on their way wins over the return to `Newest`.
  const coming = VM.filters.loadSince(7)
  VM.list.filterSIForArticles('clicks')
  await coming
  expect(VM.list.engmntSortType).toBe('clicks')
})

// `member` has sections: the period and the sort depend on the single stream, and the whole feed
// offers neither. `listview` has one list, so the whole feed can be limited to a period. Bookmarks
// can't be filtered in either case.
test.each<[SampleName, FeedParams, { since: boolean; sort: boolean }]>([
  ['member', {}, { since: false, sort: false }],
  ['member', { filter: 's-prof' }, { since: true, sort: false }],
  ['member', { filter: 's-markets' }, { since: false, sort: true }],
  ['member', { filter: 's-campaign' }, { since: false, sort: false }],
  ['listview', {}, { since: true, sort: false }],
  ['listview', { filter: 's-markets' }, { since: false, sort: false }],
  ['listview', { filter: 'Bookmarks' }, { since: false, sort: false }],
])('%s has the right filters for %o', async (who, given, { since, sort }) => {
  await signedIn(who)
  const VM = await open(given)
  expect({ since: VM.filters.showsSince, sort: VM.filters.showsSort }).toEqual({ since, sort })
})

test('sorted by reactions, a stream leaves out articles that have none', async () => {
  await signedIn('member')
  const VM = await open({ filter: 's-markets' })
  const before = VM.list.articles.length
  VM.list.articles[3]!.statistics = { likes: 90_000 }
  // An article without figures must drop out of the sorted list, but come back with `Newest`,
  // since sorting doesn't discard it.
  VM.list.articles[4]!.statistics = {}
  const most = VM.list.articles[3]

  VM.list.filterSIForArticles('likesAndComments')
  expect(VM.list.articles[0]).toBe(most)
  expect(VM.list.articles.length).toBeLessThan(before)
  VM.list.filterSIForArticles('Newest')
  expect(VM.list.articles).toHaveLength(before)
})

test('each followed stream has a section, even without articles; pinned ones come first', async () => {
  await signedIn('member')
  const VM = await open()
  const sections = () => VM.sections.sections.map(({ stream, cards }) => [stream.title, cards.length])
  // The first two streams are pinned. Each shows 6 cards, two rows of three.
  await vi.waitFor(() =>
    expect(sections().slice(0, 2)).toEqual([
      ['Professional', 6],
      ['Company news', 6],
    ]),
  )
  expect(sections()).toContainEqual(['Personal', 0])
  // `expect.anything()` stands for whatever number of cards, so this stream may not have a section
  // at all, not even an empty one.
  expect(sections()).not.toContainEqual(['Sport and wellbeing', expect.anything()])
  while (VM.canLoadMore) await VM.loadMore()
  // Feeds are loaded apart from the articles and need a wait of their own. The one without
  // articles keeps its section too.
  await vi.waitFor(() => expect(VM.sections.RSSSectionViewArticles.map(({ cards }) => cards.length)).toEqual([3, 3, 0]))
})

// The last two numbers are the columns and the expected cards. A member's stream with a
// `sectionCount` of 3 gets 3 × 3 = 9 cards in three columns and 3 × 2 = 6 in two. A consumer gets
// a single row, even where `sectionCount` is 2.
test.each<[string, SampleName, Partial<Stream>, number, number]>([
  ['a consumer', 'consumer', { sectionCount: 2 }, 3, 3],
  ['a consumer with less room', 'consumer', {}, 2, 2],
  ['a member', 'member', {}, 3, 6],
  ['a member whose stream has rows of its own', 'member', { sectionCount: 3 }, 3, 9],
  ['the same with less room', 'member', { sectionCount: 3 }, 2, 6],
])('sections of %s end with a whole row', async (_, who, stream, columns, cards) => {
  await signedIn(who)
  expect(limitCards(stream, columns)).toBe(cards)
})

// An article link comes before a stream link, so the second case stays on the whole feed. In the
// third, `streamSubModalIntent` asks for the settings of the stream, which open without leaving
// the page.
test.each([
  [{ streamIntent: 's-news' }, { streamName: 'Company news', filter: 's-news' }],
  [{ streamIntent: 's-news', articleIntent: 'https://a.example' }, {}],
  [{ streamIntent: 's-news', streamSubModalIntent: 'open' }, {}],
])('a link with %o opens the view %o', async (intents, params) => {
  await signedIn('member')
  Object.assign(root, intents)
  await open()
  await nextTick()
  await vi.waitFor(() => expect(routeParams()).toEqual(params))
})

test('a link to write a post that was meant for another user opens nothing', async () => {
  await signedIn('member')
  Object.assign(root, { urlIntent: 'https://a.example', emailIntent: 'daniel.roth@northlight.example' })
  await open()
  await vi.waitFor(() => expect(popups.map(({ body }) => body)).toEqual([langDoc.errorModal.msg7]))
  // The intent is used up although nothing was opened; otherwise the message would come again on
  // the next visit.
  expect(root.urlIntent).toBeNull()
})

test('the user comes back to the same articles, until new ones are loaded', async () => {
  await signedIn('member')
  await open()
  keepPlace(['visit 1'], { totalToShow: 30, sectionsToShow: 7, sort: 'Newest' })
  // Made without `open`, because the place is handed to `init` as it is when the user comes back.
  const VM = reactive(ArticleShareCtrl({ filter: 'All' }))
  await VM.init(placeOf('visit 1'))
  // With a place, `init` doesn't reload: the one request is that of the first `open`.
  expect([VM.sections.sectionsToShow, sent('/getArticles')]).toEqual([7, 1])

  await open({ filter: 'All' })
  // Opening the feed without a place loads new articles, for which the old position means nothing,
  // so the place is forgotten.
  expect([placeOf('visit 1'), sent('/getArticles')]).toEqual([undefined, 2])
})

// Notices.

test.each([
  ['member', 'modal', { over: 1 }],
  ['member', 'banner', { above: 'Your colleagues read this week’s picks 1,200 times' }],
  ['member', 'card', { above: 'Tell us what you think' }],
  ['member', 'article', { above: 'We are opening our new office in Lyon this spring' }],
  ['listview', 'banner', { above: 'Your colleagues read this week’s picks 1,200 times' }],
  ['listview', 'card', { first: 'Tell us what you think' }],
  ['listview', 'reactions', {}],
] as const)('%s sees a notification like "%s" where it belongs', async (who, name, place) => {
  await signedIn(who)
  // Makes the sample server hold this notification before the feed asks for it.
  await get('/sample/notify', { as: name })
  const VM = await open()
  // Seeing a notification is reported once, whatever its form and even if it takes no place on the
  // screen.
  expect(sent('/notification/view/add')).toBe(1)

  const titleOf = (card?: CardItem) => card?.title ?? card?.Title
  // `first` is set only if something other than the first article leads the cards, which means
  // that a notification was put in front of it.
  const shown = () => ({
    over: modals.length || undefined,
    above: titleOf(VM.notice),
    first: VM.cards[0] === VM.list.articles[0] ? undefined : titleOf(VM.cards[0]),
  })
  // The notice is there with the first cards, so that nothing moves; a dialog may come later.
  if (name === 'modal') await vi.waitFor(() => expect(modals).toHaveLength(1), 5000)
  // `toEqual` ignores keys that are undefined, so a case names only the places that are filled and
  // `{}` means none.
  expect(shown()).toEqual(place)
})

test('a message waits until the user has closed what they have opened, and doesn’t follow them to another page', async () => {
  await signedIn('member')
  await get('/sample/notify', { as: 'modal' })
  // An empty component, which stands for a dialog that the user has opened.
  const own = defineComponent({ setup: () => {} })
  void openModal(own)
  await open()
  await vi.waitFor(() => expect(current.value?.style).toBe('modal'))
  // Nothing signals that a dialog did not open, so the test gives it some time to appear wrongly.
  await promiseTimeout(50)
  expect(modals).toHaveLength(1)
  modals[0]!.close()
  await vi.waitFor(() => expect(modals).toHaveLength(1), 5000)

  void openModal(own)
  await open()
  await promiseTimeout(50)
  // The user leaves while the message still waits behind a dialog. Closing the dialogs afterwards
  // must not bring it up on the new page.
  await router.push('/articles/other')
  closeAllModals()
  await promiseTimeout(50)
  expect(modals).toHaveLength(0)
})

test('news about the user’s own posts come before a message, but don’t remove one that is shown', async () => {
  await signedIn('consumer')
  const VM = await open()
  // Set only after `open`, because making a controller resets this flag.
  root.sysGenNotification = true
  expect(VM.notice).toBeDefined()
  // The flag alone leaves the shown notice in place; it takes effect with the next loading of
  // notifications.
  await VM.notices.loadNotification()
  expect(VM.notice).toBeUndefined()
})

test('above an empty list, a notification doesn’t count as content', async () => {
  await signedIn('listview')
  replaceAnswer('/getArticles', JSON.stringify({ order: [] }))
  const VM = await open()
  // Among articles this card would be the first of `cards`. With none it moves to `notice`, and
  // `entries` stays empty.
  expect([VM.body.entries, VM.notice?.title]).toEqual([[], 'Tell us what you think'])
})

test('after a notification is closed, the next one appears; the articles stay', async () => {
  await signedIn('listview')
  const VM = await open()
  await vi.waitFor(() => expect(VM.cards[0]!.title).toBe('Tell us what you think'))
  await VM.notices.closeNotification()
  expect(VM.cards[0]!.campaignNotification).toBe(true)
  await VM.notices.closeNotification()
  // After the last notification the articles follow at once, and the single request shows that
  // closing didn't reload them.
  expect([VM.cards[0], sent('/getArticles')]).toEqual([VM.list.articles[0], 1])
})

test('suggested terms are far down the list, and replace the least important ones', async () => {
  await signedIn('listview')
  // The third value is the weight: `term 0` and `term 1` have 0.1 and are the first to go, the
  // other 21 have 0.5.
  const many = Array.from({ length: 23 }, (_, n) => [`term ${n}`, 1, n < 2 ? 0.1 : 0.5])
  await post('/setTermsByType', { type: 'PROF', terms: many })
  const VM = await open()
  await vi.waitFor(() => expect(VM.terms.termImprovementCard).toBeDefined())
  // The count goes 18, 24, 30, 36. The card is offered in the step that starts at 30, so the list
  // must get to 36.
  while (VM.list.artDis.totalToShow < 36) await VM.loadMore()
  const index = VM.cards.findIndex(card => card.termImprovement)
  // A notification at the top pushes everything down by one, which is taken off here.
  expect(index - (VM.cards[0]!.notification ? 1 : 0)).toBe(30)

  // Not awaited yet: the promise resolves only after the popup is closed, further down.
  const added = VM.terms.addTerms()
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  const { PROF } = (await get<{ PROF: unknown[][] }>('/getAllTerms'))!
  // 23 − 2 + 3 = 24: the two weakest terms made room for the three suggested ones, which stand at
  // the end.
  expect([PROF.length, PROF[0]![0], PROF.at(-1)]).toEqual([24, 'term 2', ['family business', 2, 0.75]])
  popups[0]!.close()
  await added
  expect(VM.cards.some(card => card.termImprovement)).toBe(false)
})

test('suggested terms that the user has added are neither offered again nor stored twice', async () => {
  await signedIn('listview')
  const VM = await open()
  // `host.terms` is undefined until the suggestion has arrived. `card` keeps the suggested terms
  // for the comparison at the end.
  const { card } = await vi.waitUntil(() => VM.host.terms)
  // One of the suggested terms is stored behind the feed's back, after the suggestion was loaded.
  // The card is still offered, since the others are missing.
  await post('/setTermsByType', { type: 'PROF', terms: [['family business', 2, 1]] })
  const scrollFar = async () => {
    while (VM.list.artDis.totalToShow < 36) await VM.loadMore()
    return VM.cards.some(entry => entry.termImprovement)
  }
  expect(await scrollFar()).toBe(true)

  // A double tap: both calls start before the first has finished, and the terms may be stored only
  // once.
  const taps = [VM.terms.addTerms(), VM.terms.addTerms()]
  ;(await vi.waitUntil(() => popups[0])).close()
  await Promise.all(taps)
  const { PROF } = (await get<{ PROF: unknown[][] }>('/getAllTerms'))!
  // Both lists are sorted, as only their content counts; a term stored twice would make the first
  // one longer.
  expect(PROF.map(([term]) => term).sort()).toEqual([...card.terms].sort())
  expect(await scrollFar()).toBe(false)
})

test('the first visit has no notifications, and is stored', async () => {
  await signedIn('newcomer')
  const VM = await open()
  await vi.waitFor(() => expect(requests).toContain('POST /updateSettings'))
  // The server isn't even asked for a notification, so none can turn up later.
  expect([user.settings.msg?.wt, VM.notice, sent('/notification/getActive')]).toEqual([2, undefined, 0])
})
