import { toDate } from '@/ui/format/dates'
import type { ServerDate } from '../../types/Article'

const HOUR = 3_600_000
const HOUR_IN_DAYS = 0.1

/** The moment so many days ago, at this time of the day; 0.1 stands for an hour. */
export function sinceFromDays(days: number): number {
  if (days === HOUR_IN_DAYS) return Date.now() - HOUR
  const date = new Date()
  return date.setDate(date.getDate() - days)
}

const hoursSince = (since: ServerDate) => (Date.now() - toDate(since)!.getTime()) / HOUR

/** Whole days, at least one. */
export const wholeDaysSince = (since: ServerDate) => Math.max(1, Math.round(hoursSince(since) / 24))

/** The server's clock may differ from this device's: below half a day, the window is the hour. */
export const daysFromSince = (since: ServerDate) => (hoursSince(since) < 12 ? HOUR_IN_DAYS : wholeDaysSince(since))
