const MINUTE = 60_000
const QUARTER = 15 * MINUTE
const OFFSET = 6 * 60 * MINUTE

/** Six hours from now, on the nearest quarter of an hour. */
export function defaultDelivery(now = Date.now()): Date {
  const minute = Math.floor(now / MINUTE) * MINUTE
  return new Date(Math.floor((minute + QUARTER / 2) / QUARTER) * QUARTER + OFFSET)
}
