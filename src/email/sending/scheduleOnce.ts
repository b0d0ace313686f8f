import { useUnanswered } from '@/session/unanswered'
import {
  queuedMessages,
  scheduleMessage,
  sentMessages,
  sentMessageStats,
  type ScheduleAnswer,
  type ScheduleWish,
} from '../ECommunicationData'
import { hasContent, readPlan } from './plan'

const MINUTE = 60_000
/** How far the clocks of this device and of the server may differ. */
const CLOCK_DIFFERENCE = 10 * MINUTE

/** The ids of an e-mail's schedules that are waiting or were sent after `since`. Nothing: the server can't be asked. */
async function latestIds(ecommid: string, since: number): Promise<string[] | undefined> {
  const [queue, history] = await Promise.all([
    queuedMessages({ page: 1 }),
    sentMessages({ page: 1, sort: 'createdOn', dir: 'desc' }),
  ])
  const waiting = queue?.messages
  const latest = history?.result?.filter(({ isOneTime, latestSent }) => isOneTime && Date.parse(latestSent) > since)
  const sent = latest && (await Promise.all(latest.map(({ id }) => sentMessageStats(id))))
  if (!waiting || !sent || sent.includes(undefined)) return undefined
  const own = [...waiting, ...sent].filter(email => email?.ecommid === ecommid)
  return own.flatMap(email => email?.scheduleid || [])
}

interface Request {
  wish: ScheduleWish
  /** What the form held. */
  entries: unknown
  /** When it was sent, in ms. */
  at: number
}

interface Found {
  scheduleid: string
  isWaiting: boolean
  answer: ScheduleAnswer
}

/** Finds what came of a request. Null: the server hasn't got it; undefined: the server can't be asked. */
async function find({ wish, at }: Request): Promise<Found | null | undefined> {
  const { active, ecommid, sendNow } = wish
  const planned = wish.isDuplicateHistory ? undefined : wish.scheduleid
  const ids = planned ? [planned] : await latestIds(ecommid, at - CLOCK_DIFFERENCE)
  const plans = ids && (await Promise.all(ids.map(readPlan)))
  if (!plans || plans.includes(undefined)) return undefined
  const index = plans.findIndex(plan => {
    if (!active) return !plan
    // A planned e-mail that should go out now looks as before until it has.
    return !!plan && hasContent(plan, wish) && !(planned && sendNow && plan.isWaiting)
  })
  if (index < 0) return null
  const plan = plans[index]
  const cspSubmission = plan?.customization?.reviewStatus === 'initialized'
  return {
    scheduleid: ids[index]!,
    isWaiting: !!plan?.isWaiting && !sendNow,
    answer: { successSubmission: true, cspSubmission },
  }
}

interface Outcome {
  answer: ScheduleAnswer
  /** Went out in an earlier try whose answer got lost; then the latest try has sent nothing. */
  sent?: ScheduleWish
}

/**
 * Schedules an e-mail once, however often the user has to try, or changes the schedule `planned`. When an answer gets lost,
 * the server may have the e-mail all the same: the next try then changes that schedule, unless the e-mail has gone out.
 */
export function useSchedule(ecommid: string, planned = '') {
  const { findEarlier, sendOnce, forget, tries } = useUnanswered(`e-mail ${ecommid} ${planned}`.trim(), find)

  async function scheduleOnce(wish: ScheduleWish, entries: unknown): Promise<Outcome | undefined> {
    const earlier = await findEarlier()
    if (earlier === undefined) return undefined
    if (earlier && !earlier.found.isWaiting) {
      forget()
      return { sent: earlier.sent.wish, answer: earlier.found.answer }
    }
    const request = earlier ? { ...wish, scheduleid: earlier.found.scheduleid, isDuplicateHistory: false } : wish
    const answer = await sendOnce(
      { wish: request, entries, at: Date.now() },
      findLost => scheduleMessage(request, async () => (await findLost())?.answer),
      ({ successSubmission }) => successSubmission,
    )
    return answer && { answer }
  }

  return { scheduleOnce, findEarlier, forget, tries }
}
