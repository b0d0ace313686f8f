/*
 * Picks articles from the caller's library for searches, suggested terms, related articles and RSS
 * feeds, and makes up headlines about a lead. Searches, suggestions and related articles share
 * `find`, which filters by date and terms, then personalises, applies the user's limits and cuts
 * the list. Saved searches and the date of the last feed refresh are kept per account. The size
 * set by the sample route is kept per world and affects only searches of a group of streams.
 */
import { URL } from 'node:url'
import { html } from 'hono/html'
import type { SavedSearch, SearchQuery } from '@/articles/content/search'
import type { Article } from '@/articles/types/Article'
import type { Stream } from '@/session/types/Stream'
import { forSearch } from '@/ui/format/forSearch'
import * as is from '../../is'
import { answerPage } from '../../page'
import { bodyOf, numberIn, recordOf } from '../../request'
import { siteFeeds } from '../../sample/articles/feeds'
import { daysAgo } from '../../sample/dates'
import { area, MOST_KEPT, originOf, perAccount, perWorld, settingsOf, type Call } from '../../world'
import { personalise, streamsOf, withinLimits } from './articles'
import { libraryFor } from './library'
import { isBlockedSite } from './links'
import { sentArticle } from './sentArticle'

/** Searches, related articles, the user's RSS feeds and news about a lead. */
export const search = area()

/**
 * Limits one call of `find`, not a whole answer: a search over three streams can return up to 300
 * articles, and `repeat` can go beyond that.
 */
const MOST = 100

/** The fields of a query that the server reads. */
const searchFields = {
  includeFuture: is.optional(is.flag),
  includeSharedBefore: is.optional(is.flag),
  interests: is.optional(is.listOf(is.text)),
  lang: is.optional(is.text),
  sid: is.optional(is.text),
  sinceDate: is.optional(is.text),
}

/** The groups of streams that a search can cover. */
const groups: Record<string, (stream: Stream) => boolean> = {
  // Besides taking each stream, this group also ignores the language of the query, which the
  // handlers below check by its name.
  ALL: () => true,
  'ALL CURATED': stream => !!stream.isCurated,
  PROFESSIONAL: stream => stream.type === 'PROF',
  PERSONAL: stream => stream.type === 'PERS',
  SUBSCRIBE: stream => stream.checked,
  'All CORPORATE': stream => stream.type === 'CORP',
  'Trending Streams': stream => !!stream.isTrending,
}

/**
 * One matching term is enough, and it may be part of a word: "tax" also finds "taxation". Blank
 * terms are dropped, since every text includes an empty string and ["", "tax"] would otherwise
 * match everything. Without any terms left, each article matches.
 */
function isAbout({ Title, Description, Content, comment, Domain, Link }: Article, interests: string[]) {
  const text = [Title, Description, Content, comment, Domain, Link].join(' ').toLowerCase()
  const terms = interests.map(term => term.trim().toLowerCase()).filter(Boolean)
  return !terms.length || terms.some(term => text.includes(term))
}

function find(c: Call, query: SearchQuery, wanted: (article: Article) => boolean): Article[] {
  // No date means 0, the start of 1970. A date that can't be parsed becomes NaN, and as
  // comparisons with NaN are false, nothing is found.
  const since = query.sinceDate ? Date.parse(query.sinceDate) : 0
  const found = libraryFor(c).filter(
    article =>
      wanted(article) &&
      Date.parse(String(article.CreatedOn)) >= since &&
      (query.includeFuture || !article.activeDate || Date.parse(String(article.activeDate)) <= Date.now()) &&
      isAbout(article, query.interests ?? []),
  )
  // Only an explicit `false` hides shared articles; a missing flag keeps them. The cut comes last,
  // so that articles removed before it don't use up places.
  return withinLimits(personalise(c)(found), settingsOf(c).blocklist)
    .filter(article => query.includeSharedBefore !== false || !article.shared)
    .slice(0, MOST)
}

/** `/sample/search?many=1000` makes searches find at least so many articles. */
const fewestFound = perWorld(() => ({ size: 0 }))

search.get('/sample/search', c => {
  fewestFound(c).size = numberIn(c, 'many', [0, 10_000])
  return c.redirect('/#!/main/search')
})

/** Repeats the articles until there are `size` of them. */
const repeat = (articles: Article[], size: number) =>
  Array.from({ length: articles.length && Math.max(size, articles.length) }, (_, n) => {
    // An empty list stays empty, whatever the size. With 3 articles and a size of 7, n = 3 and n =
    // 6 both take the first article again, and the suffixes "-3" and "-6" keep each `auid`
    // distinct.
    const article = articles[n % articles.length]!
    return n < articles.length ? article : { ...article, auid: `${article.auid}-${n}` }
  })

search.post('/loadArticleSearch', async c => {
  const query = await bodyOf(c, searchFields)
  // One blocked site among the terms refuses the whole search. `null` tells this apart from a
  // search that found nothing.
  if (query.interests?.some(isBlockedSite)) return c.json(null)
  const sid = query.sid ?? ''
  const inGroup = groups[sid]
  // A `sid` that names no group is taken as the id of a single stream, and the answer has just
  // that one list, without `order` and `since`.
  if (!inGroup) return c.json({ [sid]: find(c, query, article => article.sid === sid) })

  // `checked` is set on copies, so the stored streams keep the flag that the SUBSCRIBE group
  // reads. Streams without results stay in `order` but get no list.
  const order = streamsOf(c)
    .filter(stream => inGroup(stream) && (sid === 'ALL' || !query.lang || stream.lang === query.lang))
    .map(stream => ({ ...stream, checked: true }))
  const found = order
    .map(stream => [stream.sid, find(c, query, article => article.sid === stream.sid)] as const)
    .filter(([, list]) => list.length)
  const since = query.sinceDate ?? daysAgo(365)
  // The wanted total is shared out among the streams with results and rounded up: 1000 over 3
  // streams makes at least 334 each, 1002 in all.
  const lists = found.map(([sid, list]) => [sid, repeat(list, Math.ceil(fewestFound(c).size / found.length))])
  return c.json({ ...Object.fromEntries(lists), order, since })
})

/** Suggests terms from the articles that a search would look through. */
search.post('/loadArticleSearchTerms', async c => {
  const { prefix, sid, lang, sinceDate } = await bodyOf(c, { ...searchFields, prefix: is.text })
  const inGroup = groups[sid ?? '']
  const streams =
    inGroup &&
    new Set(
      streamsOf(c)
        .filter(inGroup)
        .map(stream => stream.sid),
    )
  // Only the date is passed on, so terms already entered don't narrow the suggestions. `streams`
  // is undefined when `sid` is a single stream, and then the language isn't compared.
  const found = find(c, { sinceDate }, article =>
    streams ? streams.has(article.sid ?? '') && (sid === 'ALL' || article.lang === lang) : article.sid === sid,
  )
  const terms = new Set(found.flatMap(({ Content }) => Content?.split(', ') ?? []))
  return c.json([...terms].filter(term => forSearch(term).includes(forSearch(prefix))).slice(0, 8))
})

search.post('/getMoreLikeThis', async c => {
  const { article } = await bodyOf(c, { article: sentArticle })
  // The spaces after the commas are trimmed in `isAbout`. An article without `Content` gives no
  // terms, so any other article in its language counts as related.
  const interests = article.Content?.split(',') ?? []
  const related = find(c, { interests }, other => other.lang === article.lang && other.Link !== article.Link)
  return c.json(related.slice(0, 12).map(other => ({ ...other, streamTitle: `${other.streamTitle} + MLT` })))
})

// Saved searches.

const savedSearches = perAccount(() => [] as SavedSearch[])

search.get('/loadSavedSearches', c => c.json(savedSearches(c)))

search.post('/saveCustomSearchItem', async c => {
  const searchObj = await recordOf(c, is.record<SearchQuery>(searchFields))
  savedSearches(c).unshift({ searchObj, date: new Date().toISOString() })
  // New searches go in front, so cutting the end drops the oldest.
  savedSearches(c).splice(MOST_KEPT)
  return c.json({})
})

search.post('/deleteCustomSearchItem', async c => {
  // The index refers to the order that `/loadSavedSearches` returns. Each save moves the older
  // entries down by one, so an index from before a save points to a different search.
  const { msg: index } = await bodyOf(c, { msg: is.number })
  savedSearches(c).splice(index, 1)
  return c.json({})
})

// The user's RSS feeds.

const lastRead = perAccount(() => ({ date: new Date().toISOString() }))

search.get('/getRSSArticles', c => {
  // A flush only moves the date; the articles are read from the library on each request anyway.
  if (c.req.query('flush') === 'y') lastRead(c).date = new Date().toISOString()
  const personalised = personalise(c)
  const feeds = (settingsOf(c).RSS ?? []).map(({ link, title }) => {
    // A link that isn't a URL gives `false`, which equals no domain, so its feed is answered with
    // an empty list instead of an error.
    const site = URL.canParse(link) && new URL(link).hostname
    const articles = libraryFor(c).filter(article => article.Domain === site)
    // The copies get their own `auid`, so they don't clash with the same articles in a stream.
    // Fields set to undefined are left out of the JSON.
    const own = personalised(articles.slice(0, 30)).map(article => ({
      ...article,
      streamTitle: title,
      auid: `rss-${article.auid}`,
      sid: undefined,
      streamType: undefined,
      source: 'rss',
      rss: true,
      rssLink: link,
    }))
    return [link, own]
  })
  return c.json({ ...Object.fromEntries(feeds), date: lastRead(c).date })
})

search.post('/findRSS', async c => {
  const { msg: site } = await bodyOf(c, { msg: is.text })
  return c.json(isBlockedSite(site) ? ['domainBlocked'] : siteFeeds(site))
})

// News about a lead.

search.get('/getResearchArticles', c => {
  const { name, company = '' } = c.req.query()
  const about = name || company
  const site = 'morningshift.example'
  const origin = originOf(c)
  const headlines = [
    `${about} on what comes next`,
    `In conversation with ${about}`,
    name && company ? `${company} names ${name} to its board` : `What ${about} has learnt from its clients`,
  ]
  return c.json(
    headlines.map((Title, n) => ({
      auid: `research-${n}`,
      Title,
      Link: `${origin}/sample/portrait/${encodeURIComponent(Title)}`,
      Domain: site,
      CreatedOn: daysAgo((n + 1) * 6),
      Description: `A portrait in <a href="https://${site}">Morning Shift</a>: how ${about} works, and why it is noticed.`,
    })),
  )
})

search.get('/sample/portrait/:title', c =>
  answerPage(c, c.req.param('title'), html`<p>This page stands in for the article.</p>`),
)
