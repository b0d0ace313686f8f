import { chosenTargets } from '@/articles/targetKeys'
import type { Article } from '@/articles/types/Article'
import type { Targets } from '@/articles/types/Share'
import type { Stream } from '@/session/types/Stream'
import { slotOf } from '../../sample/shares/postingTimes'
import { area, perAccount, settingsOf, type Call } from '../../world'
import { libraryFor } from '../content/library'
import { nextFreeMoment } from './lists'
import { listOf, newId, sharesOf, storeShare } from './store'

/** Streams that post by themselves for their subscribers. */
export const autopost = area()

const MOST = 5

/** The stream of each automatic share, by the share's id. */
const streamOf = perAccount(() => new Map<string, string>())

/** The shares of subscriptions that are still on the schedule, each with its stream as it is now. */
function plannedPosts(c: Call) {
  const shares = sharesOf(c)
  return [...streamOf(c)].flatMap(([id, sid]) => {
    const share = shares.get(id)
    return share && listOf(share) === 'shares' ? { id, share, stream: settingsOf(c).artStreams?.[sid] } : []
  })
}

/** Deletes what the ended subscriptions had scheduled, except posts with the user's own words. */
export function endAutoPosts(c: Call) {
  for (const { id, share, stream } of plannedPosts(c)) if (!stream?.enrollAP && !share.edited) sharesOf(c).delete(id)
}

const inOrder = (socialNetworks?: Targets) => chosenTargets({ socialNetworks }).sort().join()

/** When a subscription gets other accounts, its planned posts follow, except those that the user has sent elsewhere. */
export function moveAutoPosts(c: Call, former: Record<string, Stream> = {}) {
  for (const { share, stream } of plannedPosts(c))
    if (stream && inOrder(share.socialNetworks) === inOrder(former[stream.sid]?.networks))
      share.socialNetworks = { ...stream.networks }
}

/** For a new subscriber, also schedules the latest articles from before. */
autopost.post('/autopostOldArticles', c => {
  const stream = settingsOf(c).artStreams?.[c.req.query('sid') ?? '']
  if (!stream?.enrollAP) return c.json({})
  const known = new Set([...sharesOf(c).values()].map(({ Link }) => Link))
  const isOpen = ({ inActiveDate, Link, sid }: Article) =>
    sid === stream.sid && !known.has(Link) && (!inActiveDate || Date.parse(String(inActiveDate)) > Date.now())
  for (const article of libraryFor(c).filter(isOpen).slice(0, MOST)) {
    const moment = nextFreeMoment(c, 0)
    const postTime = moment.toISOString()
    const socialNetworks = { ...stream.networks }
    const sURL = newId()
    streamOf(c).set(sURL, stream.sid)
    storeShare(c, { ...article, ...slotOf(moment, 0), postTime, socialNetworks, shared: true, sURL })
  }
  return c.json({})
})
