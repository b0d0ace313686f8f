/*
 * Answers the requests for insight reports: the user's summary, offers and leads, interests and
 * top articles. The handlers fetch entries for the requested days, group them by content, term,
 * type or network, and leave the adding up to the shared figures. Contents are matched by their
 * group id, which ties several shares of one piece together and links them to the article in the
 * library. The ranking of interests is exported, because the review of the year uses it too.
 */
import type { Article } from '@/articles/types/Article'
import type {
  ContentType,
  InsightSummary,
  OfferSummary,
  ReportedNetwork,
  TopArticle,
  TopInterestRow,
} from '@/insights/records'
import { area, settingsOf } from '../../world'
import { libraryFor } from '../content/library'
import { isOffer, offerLeads } from '../leads/offers'
import { groupIdOf } from '../shares/store'
import {
  allPosts,
  audienceOf,
  groupBy,
  inPeriod,
  isPost,
  ownEntries,
  ownPosts,
  postsOf,
  requestedPeriod,
  responseTo,
  sum,
  totalOf,
  totalOfAll,
  typeOf,
  type Entry,
} from './figures'

/** Reports about the user's shares and those of the organisation. */
export const reports = area()

const types: ContentType[] = ['article', 'pdf', 'video', 'image', 'text']
/**
 * The first name is the key in the answer, the second the network's name on a post.
 */
const networks: [ReportedNetwork, string][] = [
  ['linkedIn', 'LinkedIn'],
  ['facebook', 'Facebook'],
  ['twitter', 'Twitter'],
  ['instagram', 'IG'],
]

reports.get('/getUserInsights', c => {
  const entries = ownPosts(c)
  const posts = entries.flatMap(entry => entry.posts)
  // What remains are posts on networks without a key of their own. They are reported together as
  // extraNetworks.
  const { clicks, shares } = totalOf(posts.filter(({ network }) => !networks.some(([, name]) => name === network)))
  // The user's posts leave out direct shares, so these are fetched separately.
  const direct = inPeriod(c, ownEntries(c)).filter(entry => !isPost(entry))
  // Counts pieces of content and not shares: an article shared five times is one piece, with the
  // type of its first share. Whatever is not an article counts as media, plain text included.
  const pieces = [...groupBy(entries, ({ share }) => groupIdOf(share)).values()].map(([first]) => typeOf(first!.share))
  const articles = pieces.filter(type => type === 'article').length
  const byType = types.map(type => [type, totalOfAll(entries.filter(({ share }) => typeOf(share) === type))])
  const byNetwork = networks.map(([key, name]) => [key, totalOf(posts.filter(({ network }) => network === name))])
  // For direct shares, clicks is the number of shares opened at least once, not the sum of their
  // hits. Those of the types and networks are spread in under their own keys.
  return c.json({
    articles,
    media: pieces.length - articles,
    ...totalOf(posts),
    ...audienceOf(entries),
    deviceShare: { shares: direct.length, clicks: direct.filter(({ share }) => share.hitCount).length },
    ...Object.fromEntries([...byType, ...byNetwork]),
    extraNetworks: { shares, clicks },
  } satisfies Omit<InsightSummary, ContentType | ReportedNetwork>)
})

reports.get('/getOfferSummary', c => {
  const offers = inPeriod(c, ownEntries(c)).filter(isOffer).length
  return c.json({ offers, leads: offerLeads(c, ...requestedPeriod(c)).length } satisfies OfferSummary)
})

/** An empty list means that the user has never shared. */
reports.get('/getSinglePost', c =>
  c.json(
    inPeriod(c, ownEntries(c))
      .slice(0, 1)
      .map(({ share }) => share),
  ),
)

// Interests.

const MOST_INTERESTS = 10

/** The reports count these terms as one. */
const mergedTerms = [
  ['estate planning', 'succession'],
  ['planification', 'épargne'],
]
/**
 * Either term of a pair yields the joint name: "succession" becomes "estate planning, succession".
 * Other terms stay as they are.
 */
const nameOf = (term: string) => mergedTerms.find(terms => terms.includes(term))?.join(', ') ?? term

export function interestsOf(entries: Entry[]): TopInterestRow[] {
  // The set is built after the renaming, so a share about both terms of a pair counts once. A
  // share without Content adds no term.
  const about = entries.flatMap(entry =>
    [...new Set(entry.share.Content?.split(', ').map(nameOf))].map(term => ({ term, entry })),
  )
  // A share counts in full for each of its terms, so the rows can add up to more than the shares
  // that went out.
  const rows = [...groupBy(about, ({ term }) => term)].map(([Term, found]) => {
    const { clicks, comments, likes, shares } = totalOfAll(found.map(({ entry }) => entry))
    return { Term, Shares: shares, Clicks: clicks, 'Social Interactions': likes + comments }
  })
  const response = (row: TopInterestRow) => row.Clicks + row['Social Interactions']
  // Sorting must come before the cut, or strong terms late in the list would be lost.
  return rows.sort((a, b) => response(b) - response(a)).slice(0, MOST_INTERESTS)
}

reports.get('/getUserTopInterests', c => {
  // With a uuid the report is about that colleague, otherwise about the user.
  const uuid = c.req.query('uuid')
  return c.json(interestsOf(uuid ? postsOf(c, uuid) : ownPosts(c)))
})

reports.get('/getOrganizationTopInterests', c => {
  const lang = c.req.query('lang')
  if (!settingsOf(c).entTools) return c.json([])
  return c.json(interestsOf(allPosts(c).filter(({ share }) => !lang || share.lang === lang)))
})

// Content.

const MOST_ARTICLES = 60

/** The best articles of the organisation, and everything that the user has shared. */
reports.get('/getTopArticles', c => {
  const own = settingsOf(c).uuid
  // Keyed by the same group id as the shares below, so that a shared piece finds its article.
  const library = new Map(libraryFor(c).map(article => [groupIdOf(article), article]))
  const contents = [...groupBy(allPosts(c), ({ share }) => groupIdOf(share))].map(([groupId, entries]) => ({
    groupId,
    entries,
    mine: entries.filter(({ by }) => by.uuid === own),
    response: sum(entries, ({ posts }) => responseTo(posts)),
  }))
  // The position after this sort decides below which articles are among the best.
  contents.sort((a, b) => b.response - a.response)

  const row = (article: Article, groupId: string, entries: Entry[], fromClient: boolean): TopArticle => {
    const statistics = totalOfAll(entries)
    const { clicks, comments: totalComments, likes: totalLikes } = statistics
    // The article is spread first, so the calculated figures replace any of the same name that it
    // brings along.
    return { ...article, groupId, fromClient, statistics, clicks, totalLikes, totalComments }
  }
  return c.json(
    contents.flatMap(({ entries, groupId, mine }, index) => {
      // One piece can give two rows: the library's article with the figures of the whole
      // organisation, and the user's own share with only theirs. Beyond the limit, an article
      // stays if the user shared it. A piece that is not in the library appears only through the
      // user's share.
      const article = library.get(groupId)
      return [
        ...(article && (index < MOST_ARTICLES || mine.length) ? [row(article, groupId, entries, true)] : []),
        ...(mine[0] ? [row(mine[0].share, groupId, mine, false)] : []),
      ]
    }),
  )
})
