import type { Article } from '../../../src/articles/types/Article'
import { slotOf } from '../../sample/shares/moments'
import { area, settingsOf } from '../../world'
import { libraryFor } from '../content/library'
import { nextFreeMoment } from './lists'
import { keep, newId, sharesOf } from './store'

/** What streams post by themselves for those who have subscribed. */
export const autopost = area()

const MOST = 5

/** Schedules what a new subscriber has missed. */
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
    keep(c, { ...article, ...slotOf(moment, 0), postTime, socialNetworks, shared: true, sURL: newId() })
  }
  return c.json({})
})
