import type { PdfPerformance } from '../../../src/articles/content/lookups'
import { splitTarget } from '../../../src/articles/targetKeys'
import type { Share, SocialData } from '../../../src/articles/types/Share'
import { between, randomOf } from '../../pictures/random'
import { DAY } from '../../sample/dates'
import { isDirect } from './store'

/** Counts what came of a share by now: most of it within two days. */
function counting({ sURL, postTime }: Share) {
  const days = (Date.now() - new Date(postTime!).getTime()) / DAY
  const part = 1 - Math.exp(-days / 2)
  return (what: string, most: number) => Math.floor(between(randomOf(sURL + what), most / 10, most) * part)
}

/** A share as its lists show it: one that has gone out with the clicks and reactions that it has by now. */
export function withReactions(share: Share): Share {
  if (!share.posted || isDirect(share)) return share
  const count = counting(share)

  const socialData: Required<SocialData> = { LinkedIn: [], Twitter: [], Facebook: [], IG: [] }
  for (const [target, post] of Object.entries(share.mediaIds ?? {})) {
    const likes = count(`${target} likes`, 48)
    const comments = count(`${target} comments`, 7)
    const add = {
      LinkedIn: () =>
        socialData.LinkedIn.push({
          likesSummary: { totalLikes: likes },
          commentsSummary: { aggregatedTotalComments: comments },
        }),
      Twitter: () =>
        socialData.Twitter.push({ public_metrics: { like_count: likes, reply_count: comments, quote_count: 0 } }),
      Facebook: () =>
        socialData.Facebook.push({
          id: String(post),
          reactions: { summary: { total_count: likes } },
          comments: { data: Array(comments).fill({}) },
        }),
      IG: () => socialData.IG.push({ like_count: likes, comments_count: comments }),
    }
    add[splitTarget(target).network as keyof SocialData]()
  }
  return { ...share, socialData, hitCount: (share.hitCount ?? 0) + count('clicks', 120) }
}

/** How people have read a shared document, in seconds; at first there is nothing to tell. */
export function readingOf(share: Share): PdfPerformance {
  const readers = (share.hitCount ?? 0) + counting(share)('readers', 60)
  const pages = readers ? [43, 36, 27] : []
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
