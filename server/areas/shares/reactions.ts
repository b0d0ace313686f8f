/*
 * Works out clicks, likes, comments and reading times for sent shares, from their ids, their age
 * and the clicks already counted. `counterFor` scales the numbers drawn for a share, `reactionsOf`
 * spreads them over its targets, `withReactions` puts them into each network's own format, and
 * `readingOf` builds on the clicks that this returns. Nothing is written back to the stored share.
 */
import type { PdfPerformance } from '@/articles/content/lookups'
import { isNetwork, splitTarget } from '@/articles/targetKeys'
import type { Share, SocialData } from '@/articles/types/Share'
import { between, randomOf } from '../../pictures/random'
import { DAY } from '../../sample/dates'
import { isDirect } from './store'

/** Counts of a share's reactions so far. Most of them come within two days. */
function counterFor({ sURL, postTime }: Share) {
  const days = (Date.now() - new Date(postTime!).getTime()) / DAY
  // After two days this is about 0.63 and after six 0.95, so a drawn 40 shows as 25 and then as
  // 38.
  const part = 1 - Math.exp(-days / 2)
  return (what: string, most: number) => Math.floor(between(randomOf(sURL + what), most / 10, most) * part)
}

/** The reactions to a share on one network or page. */
export interface Reactions {
  target: string
  network: string
  clicks: number
  likes: number
  comments: number
}

export function reactionsOf(share: Share): Reactions[] {
  const { hitCount = 0, Link, socialNetworksShared = {}, sURL } = share
  const count = counterFor(share)
  const targets = Object.keys(socialNetworksShared).filter(target => socialNetworksShared[target])
  const networkOf = (target: string) => splitTarget(target).network
  // Instagram has no links, and some shares have none.
  const read = targets.filter(target => networkOf(target) !== 'IG')
  const clicks = hitCount + (Link && read.length ? count('clicks', 120) : 0)
  // Takes 40 to 100 percent of an even split. With 100 clicks, two targets and a drawn 60, it
  // gives 30, and the first target gets the other 70.
  const partOf = (target: string) =>
    Math.floor((clicks * between(randomOf(sURL + target), 40, 100)) / 100 / read.length)
  // If the share went only to Instagram, its first target takes the clicks already counted.
  // `others` is then empty, so `partOf` never divides by zero.
  const [first = targets[0], ...others] = read
  // The first target gets the remainder, so that the parts add up to `clicks` exactly in spite of
  // rounding.
  const rest = clicks - others.reduce((sum, target) => sum + partOf(target), 0)

  return targets.map(target => ({
    target,
    network: networkOf(target),
    clicks: target === first ? rest : others.includes(target) ? partOf(target) : 0,
    likes: isNetwork(networkOf(target)) ? count(`${target} likes`, 48) : 0,
    comments: isNetwork(networkOf(target)) ? count(`${target} comments`, 7) : 0,
  }))
}

/** A share as the lists show it: with its clicks and reactions, if it has gone out. */
export function withReactions(share: Share): Share {
  if (!share.posted || isDirect(share)) return share
  const posts = reactionsOf(share)

  const socialData: Required<SocialData> = { LinkedIn: [], Twitter: [], Facebook: [], IG: [] }
  for (const { comments, likes, network, target } of posts) {
    const add: Record<string, () => void> = {
      LinkedIn: () =>
        socialData.LinkedIn.push({
          likesSummary: { totalLikes: likes },
          commentsSummary: { aggregatedTotalComments: comments },
        }),
      Twitter: () =>
        socialData.Twitter.push({ public_metrics: { like_count: likes, reply_count: comments, quote_count: 0 } }),
      // The number of comments is told by the length of the list: 3 gives three empty objects.
      Facebook: () =>
        socialData.Facebook.push({
          id: String(share.mediaIds?.[target]),
          reactions: { summary: { total_count: likes } },
          comments: { data: Array(comments).fill({}) },
        }),
      IG: () => socialData.IG.push({ like_count: likes, comments_count: comments }),
    }
    // Targets elsewhere have no entry in `add` and are passed over.
    add[network]?.()
  }
  // This must stay a copy. With the sum saved on the stored share, the next call would add the
  // drawn clicks again, because `reactionsOf` starts from `hitCount`.
  return { ...share, socialData, hitCount: posts.reduce((sum, { clicks }) => sum + clicks, 0) }
}

/** How long people read each page of a shared document, in seconds. */
export function readingOf(share: Share): PdfPerformance {
  const readers = withReactions(share).hitCount ?? 0
  const pages = readers ? [43, 36, 27] : []
  // Later pages have fewer readers: 10 readers give 10, 5 and 4 views, which take 430, 180 and 108
  // seconds, or 72 for the average reader.
  const numViewPerPage = pages.map((_, page) => Math.ceil(readers / (page + 1)))
  const totalTimePerPage = pages.map((seconds, page) => seconds * numViewPerPage[page]!)
  const total = totalTimePerPage.reduce((sum, seconds) => sum + seconds, 0)
  return {
    avgViewTime: readers && Math.round(total / readers),
    totalTimePerPage,
    numViewPerPage,
    avgTimePerPage: pages,
  }
}
