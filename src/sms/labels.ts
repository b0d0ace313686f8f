import { currentLang } from '@/session/LangService'
import { deviceLocale, frenchDay, jsonDate, toDate, type DateValue } from '@/ui/format/dates'

const MINUTE = 60_000
const LATELY = 20 * MINUTE
const DAY = 24 * 60 * MINUTE

/** Making it takes long, and a conversation has many times to write. */
let clock: Intl.DateTimeFormat | undefined

/** When a message came: "5 min ago", "2:05 PM". */
export function message_time(time: DateValue, now = Date.now()): string {
  if (currentLang() === 'fr') return jsonDate(time, 'HH:mm')
  const elapsed = typeof time === 'number' ? now - time : Infinity
  if (elapsed < MINUTE) return 'Just now'
  if (elapsed < LATELY) return `${Math.floor(elapsed / MINUTE)} min ago`
  clock ??= new Intl.DateTimeFormat(deviceLocale(), { hour: 'numeric', minute: '2-digit' })
  const moment = toDate(time)
  return moment ? clock.format(moment) : ''
}

/** The day of a message: "Today", "Tue Mar 05", with the year when that is another one. */
export function message_date(time: DateValue, now = Date.now()): string {
  if (currentLang() === 'fr')
    return frenchDay(time, { weekday: 'short', day: 'numeric', month: 'short' }).replaceAll('.', '')
  const day = (value: DateValue) => jsonDate(value, 'EEE MMM dd y')
  if (!toDate(time)) return ''
  if (day(time) === day(now)) return 'Today'
  if (day(time) === day(now - DAY)) return 'Yesterday'
  return jsonDate(time, jsonDate(time, 'y') === jsonDate(now, 'y') ? 'EEE MMM dd' : 'EEE MMM dd y')
}

export const isSameDay = (one: DateValue, other: DateValue) => jsonDate(one, 'y MM dd') === jsonDate(other, 'y MM dd')
