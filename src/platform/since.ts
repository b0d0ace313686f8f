const HOUR = 3_600_000
export const HOUR_IN_DAYS = 0.1

/** The time so many days ago. `HOUR_IN_DAYS` stands for an hour. */
export function sinceFromDays(days: number): number {
  if (days === HOUR_IN_DAYS) return Date.now() - HOUR
  const date = new Date()
  return date.setDate(date.getDate() - days)
}
