const MINUTE = 60_000
const QUARTER = 15 * MINUTE
const HOUR = 60 * MINUTE
const AHEAD = 6 * HOUR

/** When an e-mail goes out unless the person chooses another time: at a full quarter of an hour, later in the day. */
export function defaultDelivery(now = Date.now()): Date {
  const minute = Math.floor(now / MINUTE) * MINUTE
  return new Date(Math.floor((minute + QUARTER / 2) / QUARTER) * QUARTER + AHEAD)
}
