import {
  getScheduled,
  queuedMessages,
  scheduleMessage,
  sentMessages,
  sentMessageStats,
  type ScheduleWish,
} from '../ECommunicationData'
import { sameRecipients } from '../recipients/useRecipients'
import type { ScheduledMessage } from '../records'
import { keepUnsaved, unsaved, type Unanswered } from '../unsaved'

/** The schedule to change or repeat; a new e-mail has none. */
type Target = Pick<ScheduleWish, 'scheduleid' | 'isDuplicateHistory'>
type Wish = Omit<ScheduleWish, keyof Target>

const MINUTE = 60_000
/** How far the clocks of this device and of the server may differ. */
const CLOCK_DIFFERENCE = 10 * MINUTE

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

/**
 * Schedules an e-mail once, however often the user has to try. When an answer gets lost, the server may have the e-mail
 * all the same: the next try then changes that schedule. If the e-mail has been sent meanwhile, the next try sends
 * nothing and answers the request that was `sent`.
 */
export function useScheduleOnce(target: Target, keptAs: string) {
  /** Finds the schedule that came from a request. Null: there is none; undefined: the server can't be asked. */
  async function findSchedule(request: Unanswered) {
    const { ecommid } = request.wish
    const waiting = await waitingIds(ecommid)
    if (!waiting) return undefined
    const { scheduleid, isDuplicateHistory } = target
    if (scheduleid && !isDuplicateHistory) return { scheduleid, isWaiting: waiting.includes(scheduleid) }

    const sent = await sentIds(ecommid, request.at - CLOCK_DIFFERENCE)
    if (!sent) return undefined
    const ids = [...waiting, ...sent]
    const schedules = await Promise.all(ids.map(getScheduled))
    if (schedules.includes(undefined)) return undefined
    const place = schedules.findIndex(schedule => schedule && isFrom(request, schedule))
    return place < 0 ? null : { scheduleid: ids[place]!, isWaiting: place < waiting.length }
  }

  return async (wish: Wish) => {
    const { lost } = unsaved(keptAs)
    const found = lost && (await findSchedule(lost))
    if (lost && found === undefined) return undefined
    if (lost && found && !found.isWaiting) {
      keepUnsaved(keptAs, { lost: undefined })
      target = {}
      return { sent: lost.wish }
    }
    if (found) target = { scheduleid: found.scheduleid }
    // Kept before the answer: the user may reload the page without waiting for it.
    keepUnsaved(keptAs, { lost: { wish, at: Date.now() } })
    const answer = await scheduleMessage({ ...wish, ...target })
    // After a refused change the next try checks again: the e-mail may have been sent by then.
    if (answer && !found) keepUnsaved(keptAs, { lost: undefined })
    return { answer }
  }
}
