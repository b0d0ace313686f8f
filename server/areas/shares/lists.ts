/*
 * Answers with the caller's share lists, the review state or reading figures of one share, and the
 * next time to post. Both list addresses go through `answerLists` and differ only in which sent
 * shares they want. `nextFreeMoment` also serves the automatic posts, so a change to its choice
 * moves those too.
 */
import type { Share } from '@/articles/types/Share'
import * as is from '../../is'
import { bodyOf, momentIn, numberIn, ZONES } from '../../request'
import { DAY, MINUTE } from '../../sample/dates'
import { dayOf, postingTimes, slotOf } from '../../sample/shares/postingTimes'
import { area, type Call } from '../../world'
import { withFigures } from '../content/library'
import { readingOf, withReactions } from './reactions'
import { groupIdOf, shareLists, sharesOf } from './store'

/** The lists of scheduled, sent and recommended shares and of drafts, and the next free time to post. */
export const lists = area()

/**
 * `shares` and `history` must come after the spread to replace the raw lists; `isWanted` filters
 * the sent shares alone.
 */
const answerLists = (c: Call, isWanted: (share: Share) => boolean) => {
  const all = shareLists(c)
  const figured = withFigures(c)
  return c.json({
    ...all,
    shares: all.shares.map(share => ({ ...figured(share), groupId: groupIdOf(share) })),
    history: all.history.filter(isWanted).map(share => figured(withReactions(share))),
  })
}

lists.get('/getShares', c => answerLists(c, ({ postTime }) => Date.now() - new Date(postTime!).getTime() < 31 * DAY))

lists.get('/getSharesByDate', c => {
  // The offset moves both bounds: a `tz` of 300 minutes makes the range start and end five hours
  // later in UTC.
  const offset = numberIn(c, 'tz', ZONES, 0) * MINUTE
  const from = momentIn(c, 'sd', 'T00:00:00.000Z') + offset
  const to = momentIn(c, 'ed', 'T23:59:59.999Z') + offset
  return answerLists(c, ({ postTime }) => {
    const moment = new Date(postTime!).getTime()
    // A share without a valid time gives NaN, which fails both comparisons, so it stays out.
    return from <= moment && moment <= to
  })
})

/** What is known of a share's review. */
lists.get('/getShare', c => {
  const share = sharesOf(c).get(c.req.query('sURL') ?? '')
  if (!share) return c.json({ error: 'noShare' })
  // JSON drops undefined fields, so the `null` keeps `compliant` in the answer even when the share
  // has none.
  const { checkCompliance, compliance, complianceEntId, compliant = null, errorArr } = share
  return c.json({ checkCompliance, compliance, complianceEntId, compliant, errorArr })
})

lists.post('/getPdfPerformance', async c => {
  const share = sharesOf(c).get((await bodyOf(c, { sURL: is.text })).sURL)
  return c.json(share ? readingOf(share) : {})
})

/** The next good time to post on a working day, with no scheduled or recommended share yet. */
export function nextFreeMoment(c: Call, behindUTC: number): Date {
  const { recommended, shares } = shareLists(c)
  // Times are compared to the millisecond, so only a post at exactly the same moment blocks one.
  // Whoever plans several in a row must store each share before asking again, or gets the same
  // moment twice.
  const taken = new Set([...shares, ...recommended].map(({ postTime }) => new Date(postTime!).getTime()))
  const days = Array.from({ length: 60 }, (_, n) => dayOf(Date.now() + n * DAY, behindUTC))
  const moments = days.filter(day => new Date(day).getUTCDay() % 6).flatMap(day => postingTimes(day, behindUTC))
  // A moment must be more than an hour away. If no moment is free, the last one is given, although
  // it is taken.
  const isFree = (moment: Date) => moment.getTime() > Date.now() + DAY / 24 && !taken.has(moment.getTime())
  return moments.find(isFree) ?? moments.at(-1)!
}

lists.get('/getSchedule', c => {
  const behindUTC = numberIn(c, 'ctz', ZONES, 0)
  const moment = nextFreeMoment(c, behindUTC)
  return c.json({ ...slotOf(moment, behindUTC), slot: moment.toISOString() })
})
