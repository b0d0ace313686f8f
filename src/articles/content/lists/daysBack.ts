import { HOUR_IN_DAYS } from '@/platform/since'
import { toDate } from '@/ui/format/dates'
import type { ServerDate } from '../../types/Article'

const HOUR = 3_600_000

const hoursSince = (since: ServerDate) => (Date.now() - toDate(since)!.getTime()) / HOUR

/** At least 1. */
export const wholeDaysSince = (since: ServerDate) => Math.max(1, Math.round(hoursSince(since) / 24))

/** Less than half a day counts as one hour, as the server's clock may differ from this device's. */
export const daysFromSince = (since: ServerDate) => (hoursSince(since) < 12 ? HOUR_IN_DAYS : wholeDaysSince(since))
