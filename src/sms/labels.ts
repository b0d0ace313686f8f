/*
 * Turns the time of a message into a short label: relative or clock time for the message, and a
 * day name for its date. French takes its own branch first in both; the English words are fixed
 * here. `now` can be passed in, so that results don't depend on the clock.
 */
import { currentLang } from '@/session/LangService'
import { dateFormat, deviceLocale, frenchDay, jsonDate, toDate, type DateValue } from '@/ui/format/dates'

const MINUTE = 60_000
const RECENT = 20 * MINUTE
const DAY = 24 * 60 * MINUTE

/** "5 min ago", "2:05 PM". */
export function message_time(time: DateValue, now = Date.now()): string {
  if (currentLang() === 'fr') return jsonDate(time, 'HH:mm')
  const elapsed = typeof time === 'number' ? now - time : Infinity
  // A time slightly ahead of `now` gives a negative difference and lands here too.
  if (elapsed < MINUTE) return 'Just now'
  if (elapsed < RECENT) return `${Math.floor(elapsed / MINUTE)} min ago`
  const moment = toDate(time)
  return moment ? dateFormat(deviceLocale(), { hour: 'numeric', minute: '2-digit' }).format(moment) : ''
}

/** "Today", "Tue Mar 05", or "Tue Mar 05 2024" in another year. */
export function message_date(time: DateValue, now = Date.now()): string {
  if (currentLang() === 'fr')
    return frenchDay(time, { weekday: 'short', day: 'numeric', month: 'short' }).replaceAll('.', '')
  const day = (value: DateValue) => jsonDate(value, 'EEE MMM dd y')
  if (!toDate(time)) return ''
  if (day(time) === day(now)) return 'Today'
  if (day(time) === day(now - DAY)) return 'Yesterday'
  return jsonDate(time, jsonDate(time, 'y') === jsonDate(now, 'y') ? 'EEE MMM dd' : 'EEE MMM dd y')
}

/**
 * The year is part of the comparison, so 5 March of two years differs.
 */
export const isSameDay = (a: DateValue, b: DateValue) => jsonDate(a, 'y MM dd') === jsonDate(b, 'y MM dd')
