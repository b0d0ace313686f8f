import type { Share } from '@/articles/types/Share'
import { MINUTE } from '../dates'

// `behindUTC` is the user's time zone, in minutes behind UTC.

const onClocks = (moment: number, behindUTC: number) => new Date(moment - behindUTC * MINUTE).toISOString()

/** For example "2026-03-05". */
export const dayOf = (moment: number, behindUTC: number) => onClocks(moment, behindUTC).slice(0, 10)

/** Day and time in the client's format. */
export function slotOf(moment: Date, behindUTC: number): Pick<Share, 'date' | 'time'> {
  const [day, time] = onClocks(moment.getTime(), behindUTC).split('T') as [string, string]
  const month = new Date(day).toLocaleDateString('en', { month: 'long', timeZone: 'UTC' })
  return { date: `${day.slice(8)} ${month}, ${day.slice(0, 4)}`, time: time.slice(0, 5) }
}

const POSTING_TIMES = ['09:30', '12:15', '16:45']

/** The good times of a day to post something. */
export const postingTimes = (day: string, behindUTC: number) =>
  POSTING_TIMES.map(time => new Date(Date.parse(`${day}T${time}Z`) + behindUTC * MINUTE))

const QUARTER = 15 * MINUTE
export const quarterAfter = (moment: number) => new Date(Math.ceil(moment / QUARTER) * QUARTER)
