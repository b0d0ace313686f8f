/*
 * Writes a person's review of last year and keeps it for later requests. It takes the
 * organisation's entries of that year, groups them by person and measures the user against the
 * others with one ranking function that accepts any figure. Articles, domains, networks and reader
 * places come from the user's own entries, while the top client article and terms come from
 * everybody's. Access is checked before a stored review is looked up or a new one written.
 */
import type { YearInReviewSummary } from '@/insights/review/summary'
import { DAY } from '../../sample/dates'
import { shared } from '../../sample/shared'
import { accountOf, originOf, type Call } from '../../world'
import { libraryFor, withFigures } from '../content/library'
import { withReactions } from '../shares/reactions'
import { groupIdOf, isDirect } from '../shares/store'
import {
  allEntries,
  audienceOf,
  groupBy,
  readersOf,
  responseTo,
  sum,
  totalOf,
  totalOfAll,
  typeOf,
  type Entry,
} from './figures'
import { interestsOf } from './reports'

/** The places with most readers come first. The very first is a data centre. */
const places = ['Boardman, OR, US', 'Lyon, ARA, FR', 'Montréal, QC, CA', 'Leeds, ENG, GB', 'Ghent, VLG, BE']

/**
 * The square spreads readers unevenly over the places. Of the 25 possible remainders, 12 fall to
 * the first place, then 4, 4, 3 and 2. Reader 37 has remainder 12, so 2.4 squared is 5.76, a fifth
 * of that is 1.152, and the index is 1. Places without readers are left out.
 */
function placesOf(entries: Entry[]) {
  const readers = [...readersOf(entries).keys()]
  const count = (index: number) => readers.filter(reader => Math.floor(((reader % 25) / 5) ** 2 / 5) === index).length
  return places
    .map((location, index) => ({ location, count: count(index) }))
    .filter(({ count }) => count)
    .sort((a, b) => b.count - a.count)
}

/**
 * Weeks are blocks of seven days counted from the epoch, not calendar weeks. Two shares in one
 * block count once.
 */
const weeksOf = (entries: Entry[]) => new Set(entries.map(({ at }) => Math.floor(at / DAY / 7))).size

function writeReview(c: Call, year: number): YearInReviewSummary {
  const own = accountOf(c).settings.uuid
  // The year is that of the server's clock. The days named in a request play no part here.
  const inYear = (of: number) => (entry: Entry) => !isDirect(entry.share) && new Date(entry.at).getFullYear() === of
  const everything = allEntries(c)
  const all = everything.filter(inYear(year))
  const people = groupBy(all, ({ by }) => by.uuid)
  // A user without posts in that year is missing from the people. Their figures are then
  // calculated from an empty list.
  const mine = people.get(own!) ?? []
  const posts = mine.flatMap(entry => entry.posts)

  /** The user's figure, and their rank among all people. */
  function standing(figure: (entries: Entry[]) => number) {
    const figures = [...people.values()].map(figure)
    const total = figure(mine)
    // Only strictly better figures push the rank down, so equals share one: 9, 7, 7 and 3 rank 1,
    // 2, 2 and 4.
    const better = figures.filter(other => other > total).length
    // The count covers just the people who posted that year. The fallback to 1 prevents a division
    // by zero when nobody did.
    return {
      total,
      rank: better + 1,
      count: figures.length,
      average: sum(figures, other => other) / (figures.length || 1),
    }
  }

  // Without shares the ratio is 0. A NaN would spoil the comparison and the average.
  const clicksPerShare = (entries: Entry[]) => {
    const { clicks, shares } = totalOfAll(entries)
    return shares ? clicks / shares : 0
  }
  // The total goes out under the name ratio, so it is taken apart from the rank, count and
  // average.
  const { total: ratio, ...clickShare } = standing(clicksPerShare)

  // The sort below reads hitCount, which is taken as present once the reactions are added.
  const read = mine.filter(({ share }) => typeOf(share) === 'article').map(({ share }) => withReactions(share))
  read.sort((a, b) => b.hitCount! - a.hitCount!)

  const library = new Map(libraryFor(c).map(article => [groupIdOf(article), article]))
  // Only content whose library article has a cid can win. It is measured by different readers
  // across all colleagues' shares, not by clicks.
  const [best] = [...groupBy(all, ({ share }) => groupIdOf(share))]
    .filter(([id]) => library.get(id)?.cid)
    .map(([id, entries]) => ({ article: library.get(id)!, hitCount: audienceOf(entries).totalReaders }))
    .sort((a, b) => b.hitCount - a.hitCount)

  const network = (name: string) => totalOf(posts.filter(post => post.network === name))
  const [LinkedIn, Facebook, Twitter] = ['LinkedIn', 'Facebook', 'Twitter'].map(network)

  const domains = [
    ...groupBy(
      mine.filter(({ share }) => share.Domain),
      ({ share }) => share.Domain!,
    ),
  ]
    .map(([domain, entries]) => {
      // Shares and clicks are shown, but domains rank by engagement, which adds likes and comments
      // to the clicks.
      const { clicks, shares } = totalOfAll(entries)
      return { domain, clicks, shares, engagement: sum(entries, ({ posts }) => responseTo(posts)) }
    })
    .sort((a, b) => b.engagement - a.engagement)

  // Noon keeps the ISO date on 31 December while the server's zone is less than twelve hours from
  // UTC.
  return {
    date: new Date(year, 11, 31, 12).toISOString(),
    shares: { ...standing(entries => totalOfAll(entries).shares), articles: new Set(read.map(groupIdOf)).size },
    mostReadArticle: read[0] && withFigures(c)(read[0]),
    topClientArticle: best && { ...best.article, client: true, shared: false, hitCount: best.hitCount },
    networkPerformance: {
      LinkedInClicks: LinkedIn!.clicks,
      LinkedInShares: LinkedIn!.shares,
      FacebookClicks: Facebook!.clicks,
      FacebookShares: Facebook!.shares,
      TwitterClicks: Twitter!.clicks,
      TwitterShares: Twitter!.shares,
    },
    topClientTerms: interestsOf(all)
      .slice(0, 3)
      .map(({ Clicks, Shares, Term }) => ({ Term, Clicks, 'Click Engagement': Clicks / Shares })),
    totalDomains: domains.length,
    topDomains: domains.slice(0, 3),
    readerLocations: placesOf(mine),
    readers: {
      ...standing(entries => audienceOf(entries).totalReaders),
      totalPreviousYear: audienceOf(everything.filter(inYear(year - 1)).filter(({ by }) => by.uuid === own))
        .totalReaders,
    },
    clickShare: { ratio, ...clickShare },
    repeatReaders: standing(entries => audienceOf(entries).repeatReaders),
    weeksShared: { ...standing(weeksOf), weeks: 52 },
  }
}

/** Last year is the same in every world, so each person's review is written once for each address of this server. */
const reviewsAt = shared(() => new Map<string, YearInReviewSummary>())

/** The review of last year, for users who may see one. */
export function yearInReview(c: Call): YearInReviewSummary | undefined {
  const { entTools, intro, publish, uuid } = accountOf(c).settings
  // All three conditions must hold: the organisation allows the review, the user is past the
  // intro, and publish is set.
  if (!entTools?.allowYearInReview || intro || !publish) return undefined
  const year = new Date().getFullYear() - 1
  const reviews = reviewsAt(originOf(c))
  // A stored review is returned as the same object, so a caller that changed it would change it
  // for later requests. Shares that arrive after the first call no longer alter the figures.
  const review = reviews.get(uuid!) ?? writeReview(c, year)
  reviews.set(uuid!, review)
  return review
}
