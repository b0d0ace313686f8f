import type { Share } from '../../../src/articles/types/Share'
import { DAY } from '../dates'

/** Day and time of a schedule, as the client writes them, for somebody who is so many minutes behind Greenwich. */
export function slotOf(moment: Date, behindUTC = moment.getTimezoneOffset()): Pick<Share, 'date' | 'time'> {
  const own = new Date(moment.getTime() - behindUTC * 60_000)
  const [day, time] = own.toISOString().split('T') as [string, string]
  const month = own.toLocaleDateString('en', { month: 'long', timeZone: 'UTC' })
  return { date: `${day.slice(8)} ${month}, ${day.slice(0, 4)}`, time: time.slice(0, 5) }
}

/** When people read what others post. */
export const POSTING_TIMES = ['09:30', '12:15', '16:45']

const QUARTER = 15 * 60_000
export const quarterAfter = (moment: number) => new Date(Math.ceil(moment / QUARTER) * QUARTER)

/** The nth posting time on the day that comes in so many days, by this device's clock. */
export function postingTime(days: number, n: number): Date {
  const [hours, minutes] = POSTING_TIMES[n % POSTING_TIMES.length]!.split(':').map(Number)
  const moment = new Date(Date.now() + days * DAY)
  moment.setHours(hours!, minutes, 0, 0)
  return moment
}
