import {
  getScheduled,
  queuedMessages,
  scheduleMessage,
  sentMessages,
  sentMessageStats,
  type ScheduleWish,
} from '../ECommunicationData'
import { textOf } from '../recipients/useRecipients'
import type { ScheduledMessage } from '../records'
import { keepUnsaved, unsaved } from '../unsaved'

/** What is changed, or repeated; a new e-mail has none. */
type Target = Pick<ScheduleWish, 'scheduleid' | 'isDuplicateHistory'>
type Wish = Omit<ScheduleWish, keyof Target>

/** What has left and whose answer got lost: nobody knows whether it arrived. */
export interface Lost {
  wish: Wish
  at: number
}

const MINUTE = 60_000
/** The clocks of this device and of the server don't quite agree. */
const APART = 10 * MINUTE

/** Whether the server has an e-mail as it was sent. */
function isSame({ wish, at }: Lost, { schedule, customization }: ScheduledMessage): boolean {
  const [moment, apart] = wish.sendNow ? [at, APART] : [new Date(wish.deliverOn).getTime(), MINUTE]
  return (
    textOf(schedule) === textOf(wish) &&
    (customization?.customizationid ?? '') === wish.customizationid &&
    Math.abs(Date.parse(schedule.deliverOn) - moment) < apart
  )
}

/**
 * Schedules an e-mail once, however many tries that takes: the server may have it though its answer got lost, and the
 * next try then changes that one. What went out meanwhile can't be changed: it comes back as `gone`.
 */
export function useScheduling(target: Target, keptAs: string) {
  /** The schedule that has arrived: null when there is none, nothing while that can't be known. */
  async function findLost(lost: Lost) {
    const { wish, at } = lost
    const queue = (await queuedMessages({ page: 1, sort: 'scheduledDelivery' }))?.messages
    if (!queue) return undefined
    const waiting = queue.filter(({ ecommid }) => ecommid === wish.ecommid).map(({ scheduleid }) => scheduleid)
    const { scheduleid, isDuplicateHistory } = target
    if (scheduleid && !isDuplicateHistory) return { scheduleid, waits: waiting.includes(scheduleid) }

    const history = (await sentMessages({ page: 1, sort: 'createdOn', dir: 'desc' }))?.result
    const latest = history?.filter(({ isOneTime, latestSent }) => isOneTime && Date.parse(latestSent) > at - APART)
    const sent = latest && (await Promise.all(latest.map(({ id }) => sentMessageStats(id))))
    if (!sent || sent.includes(undefined)) return undefined
    const gone = sent.flatMap(one => (one?.ecommid === wish.ecommid && one.scheduleid ? [one.scheduleid] : []))

    const ids = [...waiting, ...gone]
    const schedules = await Promise.all(ids.map(getScheduled))
    if (schedules.includes(undefined)) return undefined
    const place = schedules.findIndex(one => one && isSame(lost, one))
    return place < 0 ? null : { scheduleid: ids[place]!, waits: place < waiting.length }
  }

  return async (wish: Wish) => {
    const { lost } = unsaved(keptAs)
    const found = lost && (await findLost(lost))
    if (lost && found === undefined) return undefined
    if (lost && found && !found.waits) {
      keepUnsaved(keptAs, { lost: undefined })
      target = {}
      return { gone: lost.wish }
    }
    if (found) target = { scheduleid: found.scheduleid }
    // Noted beforehand: somebody may not wait for the answer.
    keepUnsaved(keptAs, { lost: { wish, at: Date.now() } })
    const answer = await scheduleMessage({ ...wish, ...target })
    if (answer && !found) keepUnsaved(keptAs, { lost: undefined })
    return { answer }
  }
}
