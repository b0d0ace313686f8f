import { isNetwork, splitTarget } from '@/articles/targetKeys'
import type { Article, SharedCounts, ThumbsUpRecord } from '@/articles/types/Article'
import type { Share } from '@/articles/types/Share'
import type { Stream } from '@/session/types/Stream'
import type { BlocklistEntry } from '@/session/types/UserSettings'
import * as is from '../../is'
import { bodyOf, parse, unreadable } from '../../request'
import { withdrawnTitles } from '../../sample/articles/special'
import { DAY } from '../../sample/dates'
import { area, dropOldest, isOwnAccount, perAccount, settingsOf, type Call } from '../../world'
import { interestLanguage } from '../people/interests'
import { groupBy } from '../reports/figures'
import { isDirect, shareLists } from '../shares/store'
import { articlesIn, libraryFor, withFigures } from './library'
import { sentArticle } from './sentArticle'

/** The articles of the feed, and what the user does with them. */
export const articles = area()

const PAGE = 35

/** The same content has the same key in every stream. A post without an address is known by its text. */
const contentKey = ({ Link, videoUrl, Image, comment, artid }: Partial<Article>) =>
  Link || videoUrl || Image || comment || artid || ''

/** What the user did with articles, by their `contentKey`. */
const articleMarks = perAccount(() => new Map<string, Partial<Article>>())

function mark(c: Call, article: Partial<Article>, change: Partial<Article>) {
  const marks = articleMarks(c)
  marks.set(contentKey(article), { ...marks.get(contentKey(article)), ...change })
  dropOldest(marks)
}

/** By their `contentKey` too, the latest last. */
const bookmarks = perAccount(() => new Map<string, Article>())
const hidden = perAccount(() => new Map<string, Article>())

const countOf = {
  LinkedIn: 'linkedInSharedCount',
  Twitter: 'twitterSharedCount',
  Facebook: 'facebookSharedCount',
  IG: 'instagramSharedCount',
} as const

/** How often these shares went to each network. */
function sharedCounts(sent: Share[]): SharedCounts {
  const counts: SharedCounts = {}
  for (const { socialNetworksShared = {} } of sent) {
    const networks = Object.keys(socialNetworksShared).map(target => splitTarget(target).network)
    for (const network of new Set(networks.filter(isNetwork)))
      counts[countOf[network]] = (counts[countOf[network]] ?? 0) + 1
  }
  return counts
}

/** Adds the state of the article's share, the scheduled one or else the latest that went out, and how often it went out. */
export function withShareState(c: Call): (article: Article) => Share {
  const { draft, history, recommended, shares } = shareLists(c)
  const sent = history.filter(share => share.posted && !isDirect(share))
  sent.sort((a, b) => String(a.postTime).localeCompare(String(b.postTime)))
  // A delegate sees their recommendations as shared; the owner hasn't shared them yet.
  const proposed = isOwnAccount(c) ? [] : recommended
  const drafts = draft.filter(
    ({ delegate }) => delegate?.id === (isOwnAccount(c) ? undefined : c.get('person')!.settings.uuid),
  )
  const all = [...drafts, ...sent, ...proposed, ...shares]
  const keyOf = (article: Article) => article.artid ?? contentKey(article)
  const byArticle = new Map(all.map(share => [keyOf(share), share]))
  const sentByArticle = groupBy(sent, keyOf)
  return article => {
    const share = byArticle.get(keyOf(article))
    if (!share) return article
    const { comment, Image, linkedinMentions } = share
    const articleSharedCounts = sharedCounts(sentByArticle.get(keyOf(article)) ?? [])
    return { ...share, ...article, comment, Image, linkedinMentions, articleSharedCounts }
  }
}

/** The returned function drops hidden articles, and adds the likes, bookmarks and shares of the user to the others. */
export function personalise(c: Call) {
  const [marks, bookmarked, gone] = [articleMarks(c), bookmarks(c), hidden(c)]
  const withShare = withShareState(c)
  const figured = withFigures(c)
  return (list: Article[]): Article[] =>
    list
      .filter(article => !gone.has(contentKey(article)))
      .map(article => ({
        ...withShare(figured(article)),
        ...marks.get(contentKey(article)),
        ...(bookmarked.has(contentKey(article)) && { bookmarked: true }),
      }))
}

/** Applies the user's limits for each site. Blocked sites have the limit 0. */
export function withinLimits(list: Article[], limits: BlocklistEntry[] = []): Article[] {
  const left = new Map(limits.map(({ domain, limit }) => [domain, limit]))
  return list.filter(({ Domain = '' }) => {
    const more = left.get(Domain)
    if (more !== undefined) left.set(Domain, more - 1)
    return more === undefined || more > 0
  })
}

/** The user's streams, those in the language of their interests first. */
export function streamsOf(c: Call): Stream[] {
  const isForeign = ({ lang }: Stream) => Number(lang !== interestLanguage(c))
  return Object.values(settingsOf(c).artStreams ?? {}).sort((a, b) => isForeign(a) - isForeign(b))
}

// The feed. The server remembers which articles of a stream it has sent; the client only asks for more.

const feed = perAccount(() => ({ since: 0, given: new Set<string>() }))

function nextPages(c: Call, streams: Stream[], since: number): Record<string, Article[]> {
  const { given } = feed(c)
  const personalised = personalise(c)
  const pages = streams.map(stream => {
    const articles = articlesIn(c, stream).filter(({ CreatedOn }) => Date.parse(String(CreatedOn)) >= since)
    const page = withinLimits(personalised(articles), settingsOf(c).blocklist)
      .filter(article => !given.has(article.auid))
      .slice(0, PAGE)
    for (const article of page) given.add(article.auid)
    return [stream.sid, page] as const
  })
  return Object.fromEntries(pages)
}

articles.get('/getArticles', c => {
  const since = Number(c.req.query('sDate')) || Date.now() - 30 * DAY
  Object.assign(feed(c), { since, given: new Set() })
  const order = streamsOf(c)
  return c.json({ ...nextPages(c, order, since), order, since, refresh: false })
})

articles.get('/getMoreArticles', c => {
  const type = c.req.query('type')
  // A further page looks back at least as far as the list that it continues.
  const since = Math.min(feed(c).since, Number(c.req.query('sDate')) || Infinity)
  const wanted = streamsOf(c).filter(stream => (type === 'All' ? stream.checked : stream.sid === type))
  return c.json({ ...nextPages(c, wanted, since), since })
})

articles.get('/getArticlesWithLimits', c => {
  const limits = c.req.query('applyLimits') === 'true' ? parse(c.req.query('domainLimits') ?? '{}') : {}
  if (!is.table(limits)) throw unreadable('“domainLimits” must be a record.')
  const entries = Object.entries(limits).map(([domain, limit]) => ({ domain, limit: Number(limit) }))
  const personalised = personalise(c)
  return c.json(
    Object.fromEntries(
      streamsOf(c).map(({ sid }) => {
        const stream = libraryFor(c).filter(article => article.sid === sid)
        return [sid, withinLimits(personalised(stream), entries).slice(0, PAGE)]
      }),
    ),
  )
})

// Bookmarks and hidden articles.

/** The client leaves out some fields of an article; the library has them. */
function completeArticle(c: Call, sent: Partial<Article>): Article {
  const known = libraryFor(c).find(article =>
    sent.artid ? article.artid === sent.artid : contentKey(article) === contentKey(sent),
  )
  return { ...known, ...sent, auid: known?.auid ?? sent.auid ?? crypto.randomUUID() }
}

articles.get('/getBookmarks', c => c.json(personalise(c)([...bookmarks(c).values()].reverse())))

articles.post('/bookmarkArticle', async c => {
  const { article: sent, add } = await bodyOf(c, { article: sentArticle, add: is.flag })
  const article = completeArticle(c, sent)
  bookmarks(c).delete(contentKey(article))
  if (add) bookmarks(c).set(contentKey(article), { ...article, bookmarked: true })
  dropOldest(bookmarks(c))
  return c.json({})
})

articles.get('/getHiddenArticles', c =>
  c.json([...hidden(c).values()].reverse().map(clientArticle => ({ clientArticle }))),
)

articles.post('/removeArticle', async c => {
  const { link, comment, artid } = await bodyOf(c, {
    link: is.optional(is.text),
    comment: is.optional(is.text),
    artid: is.optional(is.text),
  })
  const article = libraryFor(c).find(entry => contentKey(entry) === (link || comment || artid))
  if (article) hidden(c).set(contentKey(article), article)
  return c.json({})
})

articles.post('/unhideArticle', async c => {
  const { article } = await bodyOf(c, { article: sentArticle })
  if (!hidden(c).delete(contentKey(article))) return c.json({ error: 'This article isn’t hidden.' })
  return c.body(null, 204)
})

// Likes, suggestions and reads.

const likes = perAccount(() => new Map<string, ThumbsUpRecord>())

articles.post('/getThumbsUpData', c => c.json([...likes(c).values()]))

articles.post('/saveThumbsUp', async c => {
  const { thumbsUpData: like } = await bodyOf(c, {
    thumbsUpData: is.record<ThumbsUpRecord>({ art_title: is.text, art_url: is.text }),
  })
  const key = like.art_title || like.art_url
  if (!likes(c).delete(key)) likes(c).set(key, like)
  dropOldest(likes(c))
  return c.json({})
})

articles.post('/articleSuggestion', async c => {
  const { article } = await bodyOf(c, { article: sentArticle })
  mark(c, article, { suggested: true })
  return c.json({})
})

/** Counts a read of an article that can't be shared. */
articles.post('/readArticle', async c => {
  const { article } = await bodyOf(c, { article: sentArticle })
  const key = contentKey(article)
  const { statistics } = { ...libraryFor(c).find(entry => contentKey(entry) === key), ...articleMarks(c).get(key) }
  mark(c, article, { statistics: { ...statistics, clicks: (statistics?.clicks ?? 0) + 1 } })
  return c.json({})
})

articles.get('/checkUnscheduledArticle', c => {
  const article = libraryFor(c).find(entry => entry.artid === c.req.query('artid'))
  return c.json({ success: true, rescheduled: withdrawnTitles.has(article?.Title ?? '') })
})
