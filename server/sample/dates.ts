// In milliseconds.
export const MINUTE = 60_000
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR

/** Sample dates are relative to today, so that the content never looks old. */
export const daysAgo = (days: number) => new Date(Date.now() - days * DAY).toISOString()
export const inDays = (days: number) => daysAgo(-days)
