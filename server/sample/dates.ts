const HOUR = 3_600_000
const DAY = 24 * HOUR

/** Sample dates are relative to now, so that the content never looks old. */
export const hoursAgo = (hours: number) => new Date(Date.now() - hours * HOUR).toISOString()
export const daysAgo = (days: number) => new Date(Date.now() - days * DAY).toISOString()
export const inDays = (days: number) => daysAgo(-days)
