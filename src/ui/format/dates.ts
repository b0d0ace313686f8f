import { currentLang } from '@/session/LangService'

export type DateValue = Date | string | number | null | undefined

/** Reads a date. "2026-01-05" is that day's local midnight. Undefined when it can't be read. */
export function toDate(value: DateValue): Date | undefined {
  if (value === null || value === undefined || value === '') return undefined
  const text = typeof value === 'string' ? value : ''
  const milliseconds = text.match(/\/Date\((-?\d+)/)?.[1] ?? text.match(/^\d+$/)?.[0]
  const isDay = /^\d{4}-\d\d-\d\d$/.test(text)
  const date = new Date(milliseconds ? Number(milliseconds) : isDay ? `${text}T00:00` : value)
  return Number.isNaN(date.getTime()) ? undefined : date
}

export const isFuture = (date: DateValue) => (toDate(date)?.getTime() ?? -Infinity) > Date.now()

const months = 'January February March April May June July August September October November December'.split(' ')
const weekdays = 'Sunday Monday Tuesday Wednesday Thursday Friday Saturday'.split(' ')
const twoDigits = (value: number) => String(value).padStart(2, '0')

const letters: Record<string, (date: Date) => string | number> = {
  yyyy: date => String(date.getFullYear()).padStart(4, '0'),
  y: date => date.getFullYear(),
  MMMM: date => months[date.getMonth()]!,
  MMM: date => months[date.getMonth()]!.slice(0, 3),
  MM: date => twoDigits(date.getMonth() + 1),
  dd: date => twoDigits(date.getDate()),
  d: date => date.getDate(),
  EEEE: date => weekdays[date.getDay()]!,
  EEE: date => weekdays[date.getDay()]!.slice(0, 3),
  HH: date => twoDigits(date.getHours()),
  H: date => date.getHours(),
  h: date => date.getHours() % 12 || 12,
  mm: date => twoDigits(date.getMinutes()),
  ss: date => twoDigits(date.getSeconds()),
  a: date => (date.getHours() < 12 ? 'AM' : 'PM'),
}
const letterPattern = new RegExp(Object.keys(letters).join('|'), 'g')

/** Writes a date by a pattern such as "dd MMM, yyyy" or "HH:mm", in local time and in English. */
export function jsonDate(value: DateValue, pattern = 'MMM d, y'): string {
  const date = value === 0 ? undefined : toDate(value)
  return date ? pattern.replace(letterPattern, letter => String(letters[letter]!(date))) : ''
}

/** "2026-01-05", as the server and the calendar write a day. */
export const dayText = (date: Date) => jsonDate(date, 'yyyy-MM-dd')

export const deviceLocale = () => navigator.language || 'en-US'
/** The locale for dates and numbers. */
export const localeFor = (lang: string) => (lang === 'fr' ? 'fr-CA' : deviceLocale())

const formats = new Map<string, Intl.DateTimeFormat>()

/** Each format is made once: that takes long, and lists show hundreds of dates. */
export function dateFormat(locale: string, options: Intl.DateTimeFormatOptions): Intl.DateTimeFormat {
  // A format without a zone has that of the device, which changes when the user travels.
  const key = JSON.stringify([locale, options, new Date().getTimezoneOffset()])
  const known = formats.get(key) ?? new Intl.DateTimeFormat(locale, options)
  formats.set(key, known)
  return known
}

/** In French, the first of a month is "1er". */
export const inFrench = (day: Date, options: Intl.DateTimeFormatOptions) =>
  dateFormat('fr-CA', options)
    .format(day)
    .replace(/(^|\s)1(?=\s)/, '$&er')

/** "Jan 5", or with the weekday "Tue, Jan 5" */
export function localDate(
  value: DateValue,
  lang: string = currentLang(),
  timeZone?: string,
  weekday?: 'short',
): string {
  const options = { weekday, month: 'short', day: 'numeric', timeZone } as const
  const date = toDate(value)
  if (!date) return ''
  return lang === 'fr' ? inFrench(date, options) : dateFormat(localeFor(lang), options).format(date)
}

const twelveHourRegions = /US|UK|PH|CA|AU|NZ|IN|EG|SA|CO|PK|MY|^en$/

export const twelveHourFormat = (lang: string = currentLang()) =>
  lang !== 'fr' && twelveHourRegions.test(deviceLocale())

/** "3:05pm" or "15:05" */
export function localTime(value: DateValue, lang: string = currentLang(), timeZone?: string): string {
  const clock = twelveHourFormat(lang)
    ? ({ hour: 'numeric', hourCycle: 'h12' } as const)
    : ({ hour: '2-digit', hourCycle: 'h23' } as const)
  const time = toDate(value)
  if (!time) return ''
  const format = dateFormat('en', { ...clock, minute: '2-digit', timeZone })
  return format.format(time).replace(/[\s.]/g, '').toLowerCase()
}

/** The short name of a time zone at that date: "EST", "CEST". Each region has names only for the zones that it uses. */
export function timezoneLabel(date = new Date(), timeZone?: string): string {
  const regions = [currentLang() === 'fr' ? 'fr-CA' : 'en-CA', 'en-GB', 'en-AU', 'en-IN']
  const labels = regions.map(
    region =>
      dateFormat(region, { timeZone, timeZoneName: 'short' })
        .formatToParts(date)
        .find(({ type }) => type === 'timeZoneName')!.value,
  )
  return labels.find(label => /^[A-Z]+$/.test(label)) ?? labels[0]!
}

/** Writes a day in French. `day` is its midnight in UTC, like `new Date('2026-01-05')`. For a moment use `frenchDay`. */
export const frenchDate = (
  day: Date,
  options: Intl.DateTimeFormatOptions = { month: 'short', year: 'numeric' },
): string => inFrench(day, { ...options, timeZone: 'UTC' })

/** The local day of a moment: "5 janv. 2026". */
export const frenchDay = (
  moment: DateValue,
  options: Intl.DateTimeFormatOptions = { day: 'numeric', month: 'short', year: 'numeric' },
): string => {
  const date = toDate(moment)
  return date ? inFrench(date, options) : ''
}

/** The local day of a moment in the user's language. The pattern is for English. */
export const writtenDay = (moment: DateValue, pattern?: string) =>
  currentLang() === 'fr' ? frenchDay(moment) : jsonDate(moment, pattern)

/** "02:05", without hours. */
export function secondsTommss(seconds: number) {
  const whole = Math.trunc(seconds)
  return `${twoDigits(Math.trunc(whole / 60) % 60)}:${twoDigits(whole % 60)}`
}

/** Changes the date: up to the next quarter of an hour, and one quarter more. */
export function roundTimeQuarterHour(time: Date): Date {
  time.setMinutes(Math.ceil(time.getMinutes() / 15) * 15 + 15)
  return time
}
