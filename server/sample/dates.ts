export const DAY = 86_400_000

/** Sample dates are relative to today, so that the content never looks old. */
export const daysAgo = (days: number) => new Date(Date.now() - days * DAY).toISOString()
export const inDays = (days: number) => daysAgo(-days)
