import { currentLang } from '@/session/LangService'
import { user } from '@/session/UserData'
import { dayText, inFrench, localDate, localTime, timezoneLabel, toDate, type DateValue } from './dates'

/** Day and time as the server writes them: "05 March, 2026" and "09:30", whatever the language. */
export interface Slot {
  date: string
  time: string
}

const clocks = new Map<string, Intl.DateTimeFormat>()

/**
 * What is scheduled has its day and time on the clocks of one zone: the one that the person has chosen for it, else the
 * device's own. Whoever shows, asks for or sends such a moment reads them here.
 */
function clocksInForce(): Intl.DateTimeFormat {
  const zone = user.settings.profile?.timezone
  if (!zone) return clocksOf()
  if (!clocks.has(zone)) clocks.set(zone, clocksOf(zone))
  return clocks.get(zone)!
}

function clocksOf(timeZone?: string): Intl.DateTimeFormat {
  const whole = { year: 'numeric', month: 'long', day: '2-digit', hour: '2-digit', minute: '2-digit' } as const
  try {
    return new Intl.DateTimeFormat('en', { ...whole, hourCycle: 'h23', timeZone })
  } catch {
    return clocksOf() // This device doesn't know the zone.
  }
}

function read(moment: number, clocks: Intl.DateTimeFormat): Slot {
  const shown = clocks.formatToParts(moment).map(({ type, value }) => [type, value])
  const { year, month, day, hour, minute } = Object.fromEntries(shown)
  return { date: `${day} ${month}, ${year}`, time: `${hour}:${minute}` }
}

const asUTC = ({ date, time }: Partial<Slot>) => Date.parse(`${date?.replace(',', '')} ${time} UTC`)

const MINUTE = 60_000
const DAY = 24 * 60 * MINUTE
const QUARTER = 15 * MINUTE

/** The day and time of a moment. */
export const slotOf = (moment: Date): Slot => read(moment.getTime(), clocksInForce())

/**
 * The moment of a day and time. One that the clocks skip in spring lies an hour later; of two that they show in autumn
 * it is the first.
 */
export function momentOf(slot: Partial<Slot>): Date | undefined {
  const shown = asUTC(slot)
  if (Number.isNaN(shown)) return undefined
  const clocks = clocksInForce()
  const show = (moment: number) => asUTC(read(moment, clocks))
  // As the clocks went on the day before, and as they go on the day after.
  const [before, after] = [-DAY, DAY].map(days => 2 * shown + days - show(shown + days)) as [number, number]
  return new Date(show(before) !== shown && show(after) === shown ? after : before)
}

/** What one chooses of a moment: another day ("yyyy-MM-dd"), another time, or both. */
export interface MomentChange {
  day?: string
  time?: { hours: number; minutes: number }
}

/** The moment that a choice leads to. */
export function changeMoment(moment: Date, { day, time }: MomentChange): Date {
  const before = slotOf(moment)
  const clock = time && [time.hours, time.minutes].map(part => String(part).padStart(2, '0')).join(':')
  return momentOf({ date: day ? dateOfDay(day) : before.date, time: clock ?? before.time }) ?? moment
}

function dateOfDay(day: string) {
  const [year, , date] = day.split('-')
  const month = new Date(`${day}T12:00Z`).toLocaleDateString('en', { month: 'long', timeZone: 'UTC' })
  return `${date} ${month}, ${year}`
}

/** How many minutes UTC is ahead of the clocks: 300 in a winter of New York. */
export const minutesToUTC = (moment = new Date()) =>
  Math.floor(moment.getTime() / MINUTE) - asUTC(slotOf(moment)) / MINUTE

/** The next full quarter of an hour. */
export const nextQuarter = (now = Date.now()) => new Date((Math.floor(now / QUARTER) + 1) * QUARTER)

const zoneInForce = () => clocksInForce().resolvedOptions().timeZone

/** "Jan 5" */
export const scheduledDay = (moment: DateValue) => localDate(moment, currentLang(), zoneInForce())
/** "3:05pm" */
export const scheduledTime = (moment: DateValue) => localTime(moment, currentLang(), zoneInForce())

/** The day of a moment as the calendar writes it: "2026-03-05". */
export const scheduledDayText = (moment: Date = new Date()) => dayText(new Date(slotOf(moment).date.replace(',', '')))

/** The zone of those clocks at a moment: "EST". */
export const scheduledZone = (moment?: Date) => timezoneLabel(moment, zoneInForce())

/** The whole day: "Thu 05 Mar 2026". */
export function scheduledDate(value: DateValue): string {
  const moment = toDate(value)
  if (!moment) return ''
  const timeZone = zoneInForce()
  const day = { weekday: 'short', day: '2-digit', month: 'short', year: 'numeric', timeZone } as const
  if (currentLang() === 'fr') return inFrench(moment, { ...day, day: 'numeric' })
  const parts = new Intl.DateTimeFormat('en', day).formatToParts(moment).map(({ type, value }) => [type, value])
  const named = Object.fromEntries(parts)
  return [named.weekday, named.day, named.month, named.year].join(' ')
}

/** The time with its zone: "9:30pm EST". */
export function scheduledClock(value: DateValue): string {
  const moment = toDate(value)
  return moment ? `${scheduledTime(moment)} ${scheduledZone(moment)}` : ''
}
