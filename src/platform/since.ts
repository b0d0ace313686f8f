const HOUR = 3_600_000
export const HOUR_IN_DAYS = 0.1

/** The moment so many days ago, at this time of the day; 0.1 stands for an hour. */
export function sinceFromDays(days: number): number {
  if (days === HOUR_IN_DAYS) return Date.now() - HOUR
  const date = new Date()
  return date.setDate(date.getDate() - days)
}
