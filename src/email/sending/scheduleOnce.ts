import { local } from '@/platform/storage'
import { unsavedPlace } from '@/session/unsaved'
import { sameRecipients } from '../comparing'
import {
  getScheduled,
  queuedMessages,
  scheduleMessage,
  sentMessages,
  sentMessageStats,
  type ScheduleAnswer,
  type ScheduleWish,
} from '../ECommunicationData'
import type { ScheduledMessage } from '../records'

/** The schedule to change or repeat; a new e-mail has none. */
type Target = Pick<ScheduleWish, 'scheduleid' | 'isDuplicateHistory'>
type Wish = Omit<ScheduleWish, keyof Target>

/** A request that got no answer: the server may have done what it asked for or not. */
interface Unanswered {
  wish: ScheduleWish
  /** When it was sent, in ms. */
  at: number
}

interface Found {
  scheduleid: string
  /** It can still be changed. */
  isWaiting: boolean
  answer: ScheduleAnswer
}

const MINUTE = 60_000
/** How far the clocks of this device and of the server may differ. */
const CLOCK_DIFFERENCE = 10 * MINUTE
/** A request that hasn't reached the server by then never will. */
const LATEST_ARRIVAL = 10 * MINUTE

/** Whether the server made this schedule from this request. */
function isFrom({ wish, at }: Unanswered, { schedule, customization }: ScheduledMessage): boolean {
  const [moment, tolerance] = wish.sendNow ? [at, CLOCK_DIFFERENCE] : [new Date(wish.deliverOn).getTime(), MINUTE]
  return (
    sameRecipients(schedule, wish) &&
    (customization?.customizationid ?? '') === wish.customizationid &&
    Math.abs(Date.parse(schedule.deliverOn) - moment) < tolerance
  )
}

/** The ids of an e-mail's schedules that are still waiting; nothing when the server can't be asked. */
async function waitingIds(ecommid: string): Promise<string[] | undefined> {
  const queue = (await queuedMessages({ page: 1, sort: 'scheduledDelivery' }))?.messages
  return queue?.filter(message => message.ecommid === ecommid).map(({ scheduleid }) => scheduleid)
}

/** The ids of an e-mail's schedules that were sent after `since`; nothing when the server can't be asked. */
async function sentIds(ecommid: string, since: number): Promise<string[] | undefined> {
  const history = (await sentMessages({ page: 1, sort: 'createdOn', dir: 'desc' }))?.result
  const latest = history?.filter(({ isOneTime, latestSent }) => isOneTime && Date.parse(latestSent) > since)
  const statistics = latest && (await Promise.all(latest.map(({ id }) => sentMessageStats(id))))
  if (!statistics || statistics.includes(undefined)) return undefined
  return statistics.flatMap(sent => (sent?.ecommid === ecommid && sent.scheduleid ? [sent.scheduleid] : []))
}

/** Finds what came of a request. Null: the server hasn't got it; undefined: the server can't be asked. */
async function find(request: Unanswered): Promise<Found | null | undefined> {
  const { active, ecommid, isDuplicateHistory, scheduleid } = request.wish
  const [waiting, sent] = await Promise.all([waitingIds(ecommid), sentIds(ecommid, request.at - CLOCK_DIFFERENCE)])
  if (!waiting || !sent) return undefined
  const all = [...waiting, ...sent]
  if (!active) {
    const isCancelled = !all.includes(scheduleid!)
    return isCancelled ? { scheduleid: scheduleid!, isWaiting: false, answer: { successSubmission: true } } : null
  }
  const ids = scheduleid && !isDuplicateHistory ? [scheduleid] : all
  const schedules = await Promise.all(ids.map(getScheduled))
  if (schedules.includes(undefined)) return undefined
  const place = schedules.findIndex(schedule => schedule && isFrom(request, schedule))
  if (place < 0) return null
  const cspSubmission = schedules[place]!.customization?.reviewStatus === 'initialized'
  const answer = { successSubmission: true, cspSubmission }
  return { scheduleid: ids[place]!, isWaiting: waiting.includes(ids[place]!), answer }
}

/**
 * Schedules an e-mail once, however often the user has to try. When an answer gets lost, the server may have the e-mail
 * all the same: the next try then changes that schedule. If the e-mail has been sent meanwhile, the next try sends
 * nothing and answers the request that was `sent`.
 */
export function useScheduleOnce(ecommid: string, target: Target) {
  /** Stays when the user leaves the page, or closes the app: they may come back to send the e-mail again. */
  const doubt = unsavedPlace<Unanswered>(`e-mail without an answer ${ecommid} ${target.scheduleid ?? ''}`, local)

  async function scheduleOnce(wish: Wish) {
    const lost = doubt.read()
    const found = lost && (await find(lost))
    if (lost && found === undefined) return undefined
    if (lost && found && !found.isWaiting) {
      doubt.write(undefined)
      target = {}
      return { sent: lost.wish }
    }
    if (lost) {
      const { scheduleid, isDuplicateHistory } = lost.wish
      target = found ? { scheduleid: found.scheduleid } : { scheduleid, isDuplicateHistory }
    }
    const request = { wish: { ...wish, ...target }, at: Date.now() }
    // Kept before the answer: the user may reload the page without waiting for it.
    doubt.write(request)
    const answer = await scheduleMessage(request.wish, async () => (await find(request))?.answer)
    // After a refused change the next try checks again: the e-mail may have been sent by then.
    if (answer) doubt.write(answer.successSubmission || !found ? undefined : lost)
    return { answer }
  }

  /** Answers like `find`, for a new e-mail of an earlier visit. A planned one shows itself what the server has. */
  async function findEarlier() {
    const lost = doubt.read()
    if (!lost || (target.scheduleid && !target.isDuplicateHistory)) return null
    const found = await find(lost)
    const mayStillArrive = Date.now() - lost.at < LATEST_ARRIVAL
    if (found || (found === null && !mayStillArrive)) doubt.write(undefined)
    return found
  }

  return { scheduleOnce, findEarlier }
}
