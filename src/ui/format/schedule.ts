import { currentLang } from '@/session/LangService'
import { user } from '@/session/UserData'
import { dateFormat, dayText, inFrench, localDate, localTime, timezoneLabel, toDate, type DateValue } from './dates'

/** Day and time as the server writes them, in English: "05 March, 2026" and "09:30". */
export interface Slot {
  date: string
  time: string
}

/**
 * Planned times are shown, chosen and sent in one time zone: that of the user's settings, else the device's. Always use
 * the functions of this file for them.
 */
function userClock(): Intl.DateTimeFormat {
  const clock = { hour: '2-digit', minute: '2-digit', hourCycle: 'h23' } as const
  const parts = { year: 'numeric', month: 'long', day: '2-digit', ...clock } as const
  try {
    return dateFormat('en', { ...parts, timeZone: user.settings.profile?.timezone || undefined })
  } catch {
    return dateFormat('en', parts) // The device doesn't know the zone.
  }
}

function read(moment: number, clock: Intl.DateTimeFormat): Slot {
  const parts = clock.formatToParts(moment).map(({ type, value }) => [type, value])
  const { year, month, day, hour, minute } = Object.fromEntries(parts)
  return { date: `${day} ${month}, ${year}`, time: `${hour}:${minute}` }
}

const asUTC = ({ date, time }: Partial<Slot>) => Date.parse(`${date?.replace(',', '')} ${time} UTC`)

const MINUTE = 60_000
const DAY = 24 * 60 * MINUTE
const QUARTER = 15 * MINUTE

export const slotOf = (moment: Date): Slot => read(moment.getTime(), userClock())

/**
 * The moment of a day and time. When the clocks go forward, a time that they skip is moved an hour later. When they go
 * back, a time that comes twice is the first one.
 */
export function momentOf(slot: Partial<Slot>): Date | undefined {
  const shown = asUTC(slot)
  if (Number.isNaN(shown)) return undefined
  const clock = userClock()
  const show = (moment: number) => asUTC(read(moment, clock))
  // The moment by the zone's offset of the day before, and by that of the day after.
  const [before, after] = [-DAY, DAY].map(days => 2 * shown + days - show(shown + days)) as [number, number]
  return new Date(show(before) !== shown && show(after) === shown ? after : before)
}

export interface MomentChange {
  /** "yyyy-MM-dd" */
  day?: string
  time?: { hours: number; minutes: number }
}

/** Keeps the time when only the day changes, and the day when only the time changes. */
export function changeMoment(moment: Date, { day, time }: MomentChange): Date {
  const before = slotOf(moment)
  const clock = time && [time.hours, time.minutes].map(part => String(part).padStart(2, '0')).join(':')
  return momentOf({ date: day ? dateOfDay(day) : before.date, time: clock ?? before.time }) ?? moment
}

function dateOfDay(day: string) {
  const [year, , date] = day.split('-')
  const month = dateFormat('en', { month: 'long', timeZone: 'UTC' }).format(new Date(`${day}T12:00Z`))
  return `${date} ${month}, ${year}`
}

/** How many minutes UTC is ahead of the user's zone: 300 in New York in winter. */
export const minutesToUTC = (moment = new Date()) =>
  Math.floor(moment.getTime() / MINUTE) - asUTC(slotOf(moment)) / MINUTE

export const nextQuarter = (now = Date.now()) => new Date((Math.floor(now / QUARTER) + 1) * QUARTER)

const userZone = () => userClock().resolvedOptions().timeZone

/** "Jan 5" */
export const scheduledDay = (moment: DateValue) => localDate(moment, currentLang(), userZone())
/** "Tue, Jan 5" */
export const scheduledWeekday = (moment: DateValue) => localDate(moment, currentLang(), userZone(), 'short')
/** "3:05pm" */
export const scheduledTime = (moment: DateValue) => localTime(moment, currentLang(), userZone())

/** "2026-03-05", as the calendar writes a day. */
export const scheduledDayText = (moment: Date = new Date()) => dayText(new Date(slotOf(moment).date.replace(',', '')))

/** "EST" */
export const scheduledZone = (moment?: Date) => timezoneLabel(moment, userZone())

/** "Thu 05 Mar 2026" */
export function scheduledDate(value: DateValue): string {
  const moment = toDate(value)
  if (!moment) return ''
  const timeZone = userZone()
  const day = { weekday: 'short', day: '2-digit', month: 'short', year: 'numeric', timeZone } as const
  if (currentLang() === 'fr') return inFrench(moment, { ...day, day: 'numeric' })
  const parts = dateFormat('en', day)
    .formatToParts(moment)
    .map(({ type, value }) => [type, value])
  const named = Object.fromEntries(parts)
  return [named.weekday, named.day, named.month, named.year].join(' ')
}

/** "9:30pm EST" */
export function scheduledClock(value: DateValue): string {
  const moment = toDate(value)
  return moment ? `${scheduledTime(moment)} ${scheduledZone(moment)}` : ''
}
