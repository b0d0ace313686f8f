import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import { allTexts, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { routerWith } from '@/session/testing'
import { loadSettings, user } from '@/session/UserData'
import { toasts } from '@/ui/messages/toasts'
import { disconnect, loseAnswers, reconnect, requests, signInAs } from '@server/testing'
import * as Articles from '../content/Articles'
import { getArticles as getFeeds } from '../content/RSSService'
import type { CardHost } from '../types/CardHost'
import type { CardItem } from '../types/CardItem'
import { useCardActions, type CardActions } from './CardActions'

const reload = vi.fn()
let host: CardHost & { articles: CardItem[] }
let actions: CardActions
let article: CardItem

async function open(view: string) {
  await Articles.getArticles('All', { reload: true })
  host = reactive({ list: 'feed', view, articles: Articles.getArticleArr(view), reload })
  actions = useCardActions(host, false)
  // `useCardActions` starts loading the likes without handing out a promise, so the request itself
  // is waited for.
  await vi.waitFor(() => expect(requests).toContain('POST /getThumbsUpData'))
  article = host.articles[2]!
}

beforeEach(async () => {
  // Signing in comes first, because the settings and articles loaded afterwards are those of the
  // signed-in user.
  await signInAs('member')
  await setInitLang()
  await allTexts()
  await loadSettings()
  await open('s-prof')
})
afterEach(() => {
  // Loops over a copy, so that closing a toast can't disturb the loop if it leaves the list.
  for (const toast of [...toasts]) toast.close()
  vi.useRealTimers()
})

/**
 * Waits for the first open popup and taps the button with exactly this text. An action that asks
 * something must therefore not be awaited before its answer is given.
 */
async function answer(text: string) {
  const popup = await vi.waitUntil(() => popups[0])
  popup.tap(popup.buttons.find(button => button.text === text)!)
}

/**
 * Counts requests by exact method and path, including those a test sends itself with `fetch`.
 */
const sent = (path: string) => requests.filter(request => request === `POST ${path}`).length
const control = document.createElement('button')

test('a bookmark shows at once, and a fast second tap does no harm', async () => {
  // Both calls run up to their first wait before the next line, so the bookmark must be visible
  // without any answer. The second finds the record already `true` and sends nothing.
  const taps = [actions.bookmarkArticle(article, 2, true), actions.bookmarkArticle(article, 2, true)]
  expect(article.bookmarked).toBe(true)
  await Promise.all(taps)
  expect(sent('/bookmarkArticle')).toBe(1)
  expect(await Articles.getBookmarks()).toMatchObject([{ Title: article.Title, position: { index: 2 } }])
})

test('a like is given and taken back', async () => {
  await actions.thumbsUpArticle(article, control)
  expect([actions.isThumbsUp(article), toasts[0]?.kind]).toEqual([true, 'thanks'])
  await actions.thumbsUpArticle(article, control)
  expect(actions.isThumbsUp(article)).toBe(false)
})

test.each(['pointerdown', 'keydown', 'popstate'])('a late success isn’t told after a %s', async act => {
  // Without the cookie the alert about bookmarks is due, so an empty `popups` below proves that it
  // was held back.
  document.cookie = 'bm=; max-age=0; path=/'
  const saving = [actions.thumbsUpArticle(article, control), actions.bookmarkArticle(article, 2, true)]
  // The event comes after both taps but before their answers: the changes must stay, and only the
  // news about them is dropped.
  window.dispatchEvent(new Event(act))
  await Promise.all(saving)
  expect([actions.isThumbsUp(article), article.bookmarked, toasts, popups]).toEqual([true, true, [], []])

  // The alert that was held back didn't set its cookie, so the next save shows it, even though
  // this one removes the bookmark.
  void actions.bookmarkArticle(article, 2, false)
  await answer('OK')
})

test('a user who changes their mind at once has what they chose last', async () => {
  await fetch('/sample/line?seconds=0.03')
  const before = toasts.length
  // Four taps without waiting: like and bookmark go on, off, on, off, and the card must follow
  // each one at once.
  const taps = [true, false, true, false].map(add => {
    void actions.thumbsUpArticle(article, control)
    expect(actions.isThumbsUp(article)).toBe(add)
    return actions.bookmarkArticle(article, 2, add)
  })
  // Asked while the saves are still under way; even this answer must be the final, empty list.
  const shown = Articles.getBookmarks()
  await Promise.all(taps)
  // Four taps on the like lead to one toast, since replaced choices end silently. It is the one
  // for taking back, which has no `kind`.
  await vi.waitFor(() => expect(toasts).toHaveLength(before + 1))
  expect([await shown, await Articles.getBookmarks(), !!article.bookmarked]).toEqual([[], [], false])
  expect([actions.isThumbsUp(article), toasts.at(-1)?.kind]).toEqual([false, undefined])
})

test('what another page has done stays: a like isn’t taken back, and “fewer posts” doesn’t lift a block', async () => {
  const { Domain = '', Link = '', Title = '' } = article
  const like = { art_domain: Domain, art_title: Title, art_url: Link, timestamp: '' }
  // Saved past the actions, so this page still believes that the article isn't liked. The tap must
  // look it up first and find it done; the single request counted below is this one.
  await fetch('/saveThumbsUp', { method: 'POST', body: JSON.stringify({ thumbsUpData: like }) })
  await actions.thumbsUpArticle(article, control)
  expect([actions.isThumbsUp(article), sent('/saveThumbsUp'), toasts[0]?.kind]).toEqual([true, 1, 'thanks'])

  const settings = await (await fetch('/getSettings')).json()
  routerWith('main.settings.adv')
  // The block is saved without the page's knowledge. `showFewerPosts` asks for 3, but the lower of
  // 0 and 3 stays, and so the toast speaks of blocking.
  settings.blocklist = [{ domain: Domain, limit: 0 }]
  await fetch('/updateSettings', { method: 'POST', body: JSON.stringify({ settings, t: '' }) })
  await actions.showFewerPosts(article)
  expect([user.settings.blocklist, toasts.at(-1)?.message]).toEqual([
    settings.blocklist,
    expect.stringContaining('blocked'),
  ])
})

test('everything returns to what it was when the server can’t be reached', async () => {
  const titles = host.articles.map(({ auid }) => auid)
  const limits = user.settings.blocklist
  disconnect()

  // The actions are started one by one without waiting, to see each change on the card before its
  // request fails.
  const liking = actions.thumbsUpArticle(article, control)
  expect(actions.isThumbsUp(article)).toBe(true)
  const suggesting = actions.suggestArticle(article)
  expect(article.suggested).toBe(true)
  const hiding = actions.removeArticle(article)
  await answer('Hide this article')
  await vi.waitFor(() => expect(host.articles).not.toContain(article))
  const limiting = actions.showFewerPosts(article)
  expect(actions.checkThumbsDownState(article)).toBe(true)
  await Promise.all([liking, suggesting, hiding, limiting, actions.bookmarkArticle(article, 2, true)])

  // The old values were `undefined`, and exactly these come back, not `false`.
  expect([actions.isThumbsUp(article), article.suggested, article.bookmarked]).toEqual([false, undefined, undefined])
  // Compares the order as well: the hidden article must return to its old place.
  expect(host.articles.map(({ auid }) => auid)).toEqual(titles)
  expect(user.settings.blocklist).toEqual(limits)
  expect(toasts).toEqual([])
})

test('after a lost answer, the card shows what the server has', async () => {
  article = host.articles.find(({ artid }) => !artid)!
  loseAnswers(path => ['/saveThumbsUp', '/bookmarkArticle', '/articleSuggestion', '/removeArticle'].includes(path))
  await Promise.all([
    actions.thumbsUpArticle(article, control),
    actions.bookmarkArticle(article, 2, true),
    actions.suggestArticle(article),
  ])
  // The changes stay although no answer arrived, because the server did carry them out.
  expect([actions.isThumbsUp(article), article.bookmarked, article.suggested]).toEqual([true, true, true])
  await actions.bookmarkArticle(article, 2, false)
  expect(article.bookmarked).toBeFalsy()

  const hiding = actions.removeArticle(article)
  await answer('Hide this article')
  await hiding
  expect(host.articles).not.toContain(article)
})

test('a like that got lost, and couldn’t be looked up, isn’t taken back by the next tap', async () => {
  // With the lookup lost too, nobody can tell whether the like was saved, so the card goes back to
  // not liked.
  loseAnswers(path => ['/saveThumbsUp', '/getThumbsUpData'].includes(path))
  await actions.thumbsUpArticle(article, control)
  expect(actions.isThumbsUp(article)).toBe(false)
  reconnect()
  // This tap means “like” again. The server has the like already, and sending it once more would
  // turn it into its opposite, so the count must stay at 1.
  await actions.thumbsUpArticle(article, control)
  expect([actions.isThumbsUp(article), sent('/saveThumbsUp')]).toEqual([true, 1])
})

test('an expired article can’t be bookmarked, but its bookmark can be removed', async () => {
  // The date matters only when a bookmark is added, so the removal goes through and the later
  // attempt meets the alert.
  const expired = reactive<CardItem>({ ...article, inActiveDate: '2020-01-01', bookmarked: true })
  await actions.bookmarkArticle(expired, 0, false)
  expect(expired.bookmarked).toBe(false)
  void actions.bookmarkArticle(expired, 0, true)
  await answer('OK')
  expect(expired.bookmarked).toBe(false)
})

test('a withdrawn article can’t be bookmarked, and the feed is loaded again', async () => {
  const router = routerWith('main.articles')
  await open('s-markets')
  article = host.articles.find(({ Title }) => Title === 'Fund note: why we hold fewer utilities')!
  const bookmarking = actions.bookmarkArticle(article, 0, true)
  await answer('OK')
  await bookmarking
  // The bookmark shown at first is gone again, back to the value from before the tap.
  expect(article.bookmarked).toBeUndefined()
  expect(router.currentRoute.value.name).toBe('main.articles')
})

test('blocking a site asks, saves, thanks at once, loads the feed again and says when that is done', async () => {
  // Only `setTimeout` is faked, so that promises go on as usual while the test decides when the
  // later message appears.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  const blocking = actions.removeArticle(article)
  await answer('Block this domain')
  await blocking
  expect(user.settings.blocklist).toEqual([{ domain: article.Domain, limit: 0 }])
  expect(toasts.map(({ message }) => message)).toEqual(['Thank you for your feedback!'])
  expect(reload).toHaveBeenCalled()
  // The same toast changes its text: first only thanks, and after the time has passed it names the
  // site.
  vi.advanceTimersByTime(10_000)
  expect(toasts[0]?.message).toContain(article.Domain)
})

test('articles of the user’s feeds and notices can be hidden as well', async () => {
  const feeds = (await getFeeds())!
  const [link, feed] = Object.entries(feeds)[0]!
  // A feed article stripped of `Link` and `rss` and put into a stream, so that neither its address
  // nor its feed explains why it can be hidden.
  const post: CardItem = { ...feed[1]!, Link: undefined, rss: undefined, sid: 's-news' }
  const notice: CardItem = { ...feed[2]!, rss: undefined, notification: true, campaignNotification: true }
  const controls = (card: CardItem) => [actions.showRemoveBtn(card), actions.hasSource(card)]
  expect([feed[0]!, post, notice, article].map(controls)).toEqual([
    [true, false],
    [true, false],
    [true, false],
    [true, true],
  ])

  const { auid } = feed[0]!
  // Awaited without an answer, since articles of the user's own feeds are hidden without a
  // question.
  await actions.removeArticle(feed[0]!)
  expect([(await getFeeds(true))![link]!.some(card => card.auid === auid), popups]).toEqual([false, []])
})

test('hiding asks only once in a list of the organisation’s articles', async () => {
  await open('s-news')
  const hiding = actions.removeArticle(article)
  await answer('Hide this article')
  await hiding
  const next = host.articles[0]!
  // The same `actions` remember the first hiding, so this call must finish without a popup.
  await actions.removeArticle(next)
  expect(popups).toEqual([])
  expect(host.articles).not.toContain(next)
  expect(await Articles.getHiddenArticles()).toHaveLength(2)
})
