/*
 * Provides the articles with their figures and selects those of a stream. `libraryFor` adds the
 * reactions to colleagues' shares once, into the shared library itself, whereas `withFigures` adds
 * the user's own to copies, so one user's figures don't leak into another's. `articlesIn` builds
 * on the same library and reorders a stream once its interests have changed.
 */
import type { Article } from '@/articles/types/Article'
import { termsKey } from '@/interests/termsKey'
import type { Stream } from '@/session/types/Stream'
import { libraryAt } from '../../sample/articles/library'
import { colleaguesAt } from '../../sample/shares/colleagues'
import { originOf, type Call } from '../../world'
import { changedLists, termLists } from '../people/termLists'
import { groupBy, ownEntries, totalOf, totalOfAll } from '../reports/figures'
import { reactionsOf } from '../shares/reactions'
import { groupIdOf } from '../shares/store'

/**
 * The figures are written into the articles, so a second count of the same array would add them
 * twice. Weak, so that an array no longer in use can be freed.
 */
const counted = new WeakSet<Article[]>()

/** All articles. Their figures include the shares of colleagues, as in the reports. */
export function libraryFor(c: Call): Article[] {
  const origin = originOf(c)
  const library = libraryAt(origin)
  if (!counted.has(library)) countShares(library, origin)
  return library
}

function countShares(library: Article[], origin: string) {
  counted.add(library)
  const articles = new Map(library.map(article => [article.artid, article]))
  for (const { shares } of colleaguesAt(origin))
    for (const share of shares) {
      // Shares without an `artid` are skipped; otherwise they would find the library's articles
      // that have none either, under the key undefined.
      const article = share.artid && articles.get(share.artid)
      if (article) article.statistics = addFigures(article.statistics, totalOf(reactionsOf(share)))
    }
}

const addFigures = (figures: Article['statistics'], more: ReturnType<typeof totalOf>) => ({
  clicks: (figures?.clicks ?? 0) + more.clicks,
  likes: (figures?.likes ?? 0) + more.likes,
  comments: (figures?.comments ?? 0) + more.comments,
  shares: (figures?.shares ?? 0) + more.shares,
})

/** Adds the figures of the user's own shares. */
export function withFigures(c: Call): <T extends Article>(article: T) => T {
  // Starts from the library's figures, not from those on the article passed in, which may already
  // include the user's shares. With 40 clicks in the library and 3 of their own, the result is 43
  // however often an article passes through.
  const figures = new Map(libraryFor(c).map(article => [groupIdOf(article), article.statistics]))
  const own = groupBy(ownEntries(c), ({ share }) => groupIdOf(share))
  return article => {
    const id = groupIdOf(article)
    return figures.has(id)
      ? { ...article, statistics: addFigures(figures.get(id), totalOfAll(own.get(id) ?? [])) }
      : article
  }
}

const topicsOf = ({ Content }: Article) => Content?.toLowerCase().split(', ') ?? []

/**
 * The articles of a stream. A stream that follows interests starts with the articles about them, also from other streams.
 */
export function articlesIn(c: Call, { lang, searchType, sid, title, type }: Stream): Article[] {
  const library = libraryFor(c)
  const own = library.filter(article => article.sid === sid)
  const key = termsKey({ lang, type })
  // The sample articles already fit the first interests.
  if (!changedLists(c).has(key)) return own
  // If the list is missing or empty, nothing is wanted, and the stream ends up empty.
  const terms = new Set(termLists(c)[key]?.map(([text]) => text.toLowerCase()))
  const isAbout = (article: Article) => topicsOf(article).some(topic => terms.has(topic))

  // Other streams only fill gaps. With the interests “tax” and “golf” and own articles about tax,
  // a foreign article about golf is taken, but one about tax alone isn't.
  const covered = new Set(own.flatMap(topicsOf))
  const isNew = (article: Article) => topicsOf(article).some(topic => terms.has(topic) && !covered.has(topic))
  // These are copies with an `auid` of their own, because the feed remembers by `auid` what it has
  // sent, across all streams. With the old one, the article would be left out of whichever stream
  // came second.
  const found = library
    .filter(article => !article.artid && article.lang === lang && article.sid !== sid && isNew(article))
    .map(article => ({
      ...article,
      auid: `${sid}-${article.auid}`,
      sid,
      searchType,
      source: undefined,
      streamTitle: title,
      streamType: type,
    }))
  const wanted = [...own.filter(isAbout), ...found]
  wanted.sort((a, b) => String(b.CreatedOn).localeCompare(String(a.CreatedOn)))
  // The stream's other articles follow only if something matches. Without any match, even its own
  // articles are left out.
  return wanted.length ? [...wanted, ...own.filter(article => !isAbout(article))] : []
}
