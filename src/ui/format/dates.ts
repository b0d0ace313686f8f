import { currentLang } from '@/session/LangService'

/** A moment as a server, a form or a clock gives it. */
export type DateValue = Date | string | number | null | undefined

/** Reads a moment. A text that names only a day is that day's local midnight; what can't be read answers nothing. */
export function toDate(value: DateValue): Date | undefined {
  if (value === null || value === undefined || value === '') return undefined
  const text = typeof value === 'string' ? value : ''
  const milliseconds = text.match(/\/Date\((-?\d+)/)?.[1] ?? text.match(/^\d+$/)?.[0]
  const isDay = /^\d{4}-\d\d-\d\d$/.test(text)
  const date = new Date(milliseconds ? Number(milliseconds) : isDay ? `${text}T00:00` : value)
  return Number.isNaN(date.getTime()) ? undefined : date
}

const months = 'January February March April May June July August September October November December'.split(' ')
const weekdays = 'Sunday Monday Tuesday Wednesday Thursday Friday Saturday'.split(' ')
const two = (value: number) => String(value).padStart(2, '0')

const letters: Record<string, (date: Date) => string | number> = {
  yyyy: date => String(date.getFullYear()).padStart(4, '0'),
  y: date => date.getFullYear(),
  MMMM: date => months[date.getMonth()]!,
  MMM: date => months[date.getMonth()]!.slice(0, 3),
  MM: date => two(date.getMonth() + 1),
  dd: date => two(date.getDate()),
  d: date => date.getDate(),
  EEEE: date => weekdays[date.getDay()]!,
  EEE: date => weekdays[date.getDay()]!.slice(0, 3),
  HH: date => two(date.getHours()),
  H: date => date.getHours(),
  h: date => date.getHours() % 12 || 12,
  mm: date => two(date.getMinutes()),
  ss: date => two(date.getSeconds()),
  a: date => (date.getHours() < 12 ? 'AM' : 'PM'),
}
const letterPattern = new RegExp(Object.keys(letters).join('|'), 'g')

/** Writes a moment by a pattern such as "dd MMM, yyyy" or "HH:mm", in local time, with English names. */
export function jsonDate(value: DateValue, pattern = 'MMM d, y'): string {
  const date = value === 0 ? undefined : toDate(value)
  return date ? pattern.replace(letterPattern, letter => String(letters[letter]!(date))) : ''
}

/** The day as the server and the calendar write it: "yyyy-MM-dd". */
export const dayText = (date: Date) => jsonDate(date, 'yyyy-MM-dd')

export const deviceLocale = () => navigator.language || 'en-US'
/** How dates and numbers are written for somebody who reads this language. */
export const localeFor = (lang: string) => (lang === 'fr' ? 'fr-CA' : deviceLocale())

/** Writes a day in French, where a month begins with its "1er". */
export const inFrench = (day: Date, options: Intl.DateTimeFormatOptions) =>
  day.toLocaleDateString('fr-CA', options).replace(/(^|\s)1(?=\s)/, '$&er')

/** Month and day: "Jan 5". */
export function localDate(value: DateValue, lang: string = currentLang(), timeZone?: string): string {
  const options = { month: 'short', day: 'numeric', timeZone } as const
  const date = toDate(value)
  if (!date) return ''
  return lang === 'fr' ? inFrench(date, options) : date.toLocaleDateString(localeFor(lang), options)
}

const twelveHourRegions = /US|UK|PH|CA|AU|NZ|IN|EG|SA|CO|PK|MY|^en$/

/** Says whether the person reads the time on a twelve-hour clock. */
export const twelveHourFormat = (lang: string = currentLang()) =>
  lang !== 'fr' && twelveHourRegions.test(deviceLocale())

/** The time on the clock that the person reads: "3:05pm" or "15:05". */
export function localTime(value: DateValue, lang: string = currentLang(), timeZone?: string): string {
  const clock = twelveHourFormat(lang)
    ? ({ hour: 'numeric', hourCycle: 'h12' } as const)
    : ({ hour: '2-digit', hourCycle: 'h23' } as const)
  const time = toDate(value)?.toLocaleTimeString('en', { ...clock, minute: '2-digit', timeZone })
  return time?.replace(/[\s.]/g, '').toLowerCase() ?? ''
}

/** A time zone as people call it at that date: "EST", "CEST". Each region has names for the zones that it knows. */
export function timezoneLabel(date = new Date(), timeZone?: string): string {
  const regions = [currentLang() === 'fr' ? 'fr-CA' : 'en-CA', 'en-GB', 'en-AU', 'en-IN']
  const labels = regions.map(
    region =>
      new Intl.DateTimeFormat(region, { timeZone, timeZoneName: 'short' })
        .formatToParts(date)
        .find(({ type }) => type === 'timeZoneName')!.value,
  )
  return labels.find(label => /^[A-Z]+$/.test(label)) ?? labels[0]!
}

/**
 * Writes a day in French. The date stands for a day, not for a moment: it is that day's midnight in UTC, as
 * `new Date('2026-01-05')` is. For a moment use `frenchDay`.
 */
export const frenchDate = (
  day: Date,
  options: Intl.DateTimeFormatOptions = { month: 'short', year: 'numeric' },
): string => inFrench(day, { ...options, timeZone: 'UTC' })

/** Writes the local day of a moment in French. */
export const frenchDay = (
  moment: DateValue,
  options: Intl.DateTimeFormatOptions = { day: 'numeric', month: 'short', year: 'numeric' },
): string => {
  const date = toDate(moment)
  return date ? inFrench(date, options) : ''
}

/** The local day of a moment as the person reads it: "5 janv. 2026", or by an English pattern. */
export const writtenDay = (moment: DateValue, pattern?: string) =>
  currentLang() === 'fr' ? frenchDay(moment) : jsonDate(moment, pattern)

/** Minutes and seconds: "02:05". Whole hours are left out. */
export function secondsTommss(seconds: number) {
  const whole = Math.trunc(seconds)
  return `${two(Math.trunc(whole / 60) % 60)}:${two(whole % 60)}`
}

/** Moves a time on to the next quarter of an hour and one quarter further. */
export function roundTimeQuarterHour(time: Date): Date {
  time.setMinutes(Math.ceil(time.getMinutes() / 15) * 15 + 15)
  return time
}
