/*
 * Tells how long ago a moment was, in the current language, by two ways of counting. The card text
 * goes by calendar days and looks at seconds only within today; the age of a lead goes by elapsed
 * seconds alone and uses the largest unit that fits. Both give an empty text for a date that can't
 * be read.
 */
import { currentLang, langDoc } from '@/session/LangService'
import { root } from '@/session/root'
import { user } from '@/session/UserData'
import { toDate, writtenDay, type DateValue } from './dates'

const MINUTE = 60
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

/** Calendar days, also when the clocks change in between. */
function daysBetween(from: Date, to: Date) {
  // A local day taken as a UTC day has 24 hours, so the division gives a whole number. In Toronto,
  // 1 November 2026 07:00 to 2 November 08:00 lasts 26 hours but counts as 1.
  const day = (date: Date) => Date.UTC(date.getFullYear(), date.getMonth(), date.getDate())
  return (day(to) - day(from)) / (DAY * 1000)
}

/** The date on the original card, the age on the modern one. A future date has no age. */
export function showDate(time: DateValue): string {
  const french = currentLang() === 'fr'
  if (user.settings.disObj?.origCard) return writtenDay(time)

  const date = toDate(time)
  if (!date) return ''
  const now = new Date()
  const days = daysBetween(date, now)
  const seconds = (now.getTime() - date.getTime()) / 1000
  const texts = langDoc.timeAgo
  const count = (value: number, unit: string) => `${french ? 'Il y a ' : ''}${Math.floor(value)}${unit}`

  if (days < 0) return ''
  // A later time today has negative seconds and so gets `justNow`.
  if (days === 0) {
    if (seconds < MINUTE) return texts.justNow
    if (seconds < 2 * MINUTE) return texts.minuteAgo
    if (seconds < HOUR) return count(seconds / MINUTE, root.isMobile ? texts.minsAgo : texts.minutesAgo)
    if (seconds < 2 * HOUR) return texts.hourAgo
    return count(seconds / HOUR, texts.hoursAgo)
  }
  if (days === 1) return texts.yesterday
  if (days < 7) return count(days, texts.daysAgo)
  if (days < 14) return texts.oneWeek
  return count(days / 7, texts.weeksAgo)
}

/**
 * The largest must come first, because `find` takes the first that fits. A year of 360 days is
 * twelve of these months, so 359 days give 11 months and 360 give 1 year.
 */
const units: [name: Intl.RelativeTimeFormatUnit, seconds: number][] = [
  ['year', 360 * DAY],
  ['month', 30 * DAY],
  ['day', DAY],
  ['hour', HOUR],
  ['minute', MINUTE],
]

/** The age of a lead. */
export function dateAgo(date: DateValue): string {
  const seconds = (Date.now() - (toDate(date)?.getTime() ?? NaN)) / 1000
  if (Number.isNaN(seconds)) return ''
  if (seconds < 10) return langDoc.timeAgo.justNow
  const unit = units.find(([, length]) => seconds >= length)
  const french = currentLang() === 'fr'
  // From 10 to 59 seconds no unit fits.
  if (!unit) return french ? langDoc.timeAgo.justNow : 'a moment ago'
  const count = Math.floor(seconds / unit[1])
  if (french) return new Intl.RelativeTimeFormat('fr').format(-count, unit[0])
  return `${count} ${unit[0]}${count > 1 ? 's' : ''} ago`
}
