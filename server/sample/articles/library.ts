/*
 * Builds the sample server's articles, some generated from topics and some written by hand in
 * specialArticles. A shelf ties a stream's sid to a topic; each of its positions goes through
 * write, and detailsByTitle may then change the age, picture or other fields. Both kinds get the
 * data of their stream, where a field that the article sets itself wins, and are sorted by date.
 * Ages count back from one reading of the clock per run. textOf returns to the same shelves by
 * sid.
 */
import type { Article } from '@/articles/types/Article'
import { nextPicture } from '../../pictures/articles'
import { HOUR } from '../dates'
import { shared } from '../shared'
import { allStreams } from '../streams'
import { decisions, markets, practice, trending } from './advice'
import * as french from './french'
import * as organisation from './organisation'
import { detailsByTitle, specialArticles } from './special'
import { figuresOf, slug, write, type Topic } from './topic'

const RECENT = 28 * 24

interface Shelf {
  topic: Topic
  /** The number of articles from the last four weeks. Older ones follow, one every five days. */
  recent: number
  /** The organisation has chosen these articles. */
  chosen?: boolean
}

/**
 * A key must also exist in allStreams, because writeLibrary reads isSequential from that stream
 * without a check. The order counts too, since a shelf's index shifts its picture numbers. For a
 * sid without a shelf, such as 's-owners', textOf gives an empty list.
 */
const shelves: Record<string, Shelf> = {
  's-prof': { topic: decisions, recent: 120 },
  's-prof-fr': { topic: french.choix, recent: 80 },
  's-trending': { topic: trending, recent: 100 },
  's-partners': { topic: practice, recent: 70 },
  's-markets': { topic: markets, recent: 80, chosen: true },
  's-news': { topic: organisation.companyNews, recent: 16, chosen: true },
  's-careers': { topic: organisation.careers, recent: 14, chosen: true },
  's-policy': { topic: organisation.policy, recent: 16, chosen: true },
  's-required': { topic: organisation.requiredReading, recent: 5, chosen: true },
  's-campaign': { topic: organisation.campaign, recent: 12, chosen: true },
  's-weekly': { topic: organisation.weeklyPlanner, recent: 12, chosen: true },
  's-course': { topic: organisation.tenSteps, recent: 10, chosen: true },
  's-news-fr': { topic: french.nouvelles, recent: 16, chosen: true },
  's-markets-fr': { topic: french.marches, recent: 60, chosen: true },
  's-trending-fr': { topic: french.tendances, recent: 60 },
  's-practice-fr': { topic: french.metier, recent: 30 },
  's-weekly-fr': { topic: french.lundis, recent: 6, chosen: true },
  's-sport': { topic: organisation.wellbeing, recent: 6, chosen: true },
}

/**
 * Positions to try after the recent ones. 's-required' has 5 texts, so 40 of its 45 positions
 * yield nothing. The last position of a shelf would be 28 + 39 * 5 = 223 days old.
 */
const OLDER = 40

/** All articles, the newest first. Their links lead to this server. */
function writeLibrary(origin: string): Article[] {
  const streams = allStreams()
  const now = Date.now()
  const at = (hours: number) => new Date(now - hours * HOUR).toISOString()

  const written = Object.entries(shelves).flatMap(([sid, { topic, recent, chosen }], shelf) =>
    Array.from({ length: recent + OLDER }, (_, n): Article | undefined => {
      const writing = write(topic, n)
      if (!writing) return undefined
      const { title, terms, summary } = writing
      // hours and picture are taken out here so that they don't end up as fields of the article.
      // What remains in touch is spread last and replaces generated values such as statistics.
      const { hours, picture = nextPicture(topic.drawings, n + 5 * shelf), ...touch } = detailsByTitle[title] ?? {}
      // With recent at 16, n = 15 gives 2 + 15 * 672 / 16 = 632 hours and n = 16 gives 672. The
      // ages keep rising with n as long as recent is at most 336.
      const published = at(hours ?? (n < recent ? 2 + (n * RECENT) / recent : RECENT + (n - recent) * 5 * 24))
      const site = topic.sites[n % topic.sites.length]!
      return {
        auid: `${sid}-${n}`,
        ...(chosen && {
          artid: `northlight-${sid.slice(2)}-${n}`,
          cid: 'c-northlight',
          lastUpdatedOn: published,
          activeDate: published,
        }),
        sid,
        Title: title,
        origTitle: title,
        Description: summary,
        Content: terms,
        Domain: site,
        Link: `${origin}/read/${site}/${slug(title)}`,
        Image: `${origin}/pictures/article/${picture}.svg`,
        CreatedOn: published,
        comment: topic.comments?.[n % topic.comments.length] || undefined,
        statistics: figuresOf(sid + n),
        ...(streams[sid]!.isSequential && { sequentialOrder: n + 1 }),
        ...touch,
      }
    }).filter(article => !!article),
  )

  // The dates are ISO strings in UTC, so comparing them as text below puts them in order of time.
  return [...written, ...specialArticles(origin, at)]
    .map(article => {
      const { title, type, searchType, isTrending, lang = 'en' } = streams[article.sid ?? ''] ?? {}
      return {
        lang,
        streamTitle: title,
        streamType: type,
        searchType,
        ...(isTrending && { source: 'trending' }),
        ...article,
      }
    })
    .sort((a, b) => String(b.CreatedOn).localeCompare(String(a.CreatedOn)))
}

export const libraryAt = shared(writeLibrary)

/** The text on an article's own page, below its summary. */
export const textOf = ({ sid }: Article): string[] => shelves[sid ?? '']?.topic.text ?? []
