import type { Article } from '@/articles/types/Article'
import { slotOf } from '../../sample/shares/postingTimes'
import { area, perAccount, settingsOf, type Call } from '../../world'
import { libraryFor } from '../content/library'
import { nextFreeMoment } from './lists'
import { newId, sharesOf, storeShare } from './store'

/** Streams that post by themselves for their subscribers. */
export const autopost = area()

const MOST = 5

/** The stream of each automatic share, by the share's id. */
const streamOf = perAccount(() => new Map<string, string>())

/** Deletes what the ended subscriptions had scheduled. */
export function endAutoPosts(c: Call) {
  const shares = sharesOf(c)
  for (const [id, sid] of streamOf(c)) {
    const share = shares.get(id)
    if (share && !share.posted && !settingsOf(c).artStreams?.[sid]?.enrollAP) shares.delete(id)
  }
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
