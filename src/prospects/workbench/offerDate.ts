/*
 * Writes a date string as day, local time and time zone, the day in French style if that is the
 * language; an unreadable date gives an empty string.
 */
import { currentLang } from '@/session/LangService'
import { frenchDay, jsonDate, localTime, timezoneLabel, toDate } from '@/ui/format/dates'

/** "Mon 05 Jan 3:04pm EST" */
export function offerDate(value: string) {
  const date = toDate(value)
  if (!date) return ''
  const isFrench = currentLang() === 'fr'
  const day = isFrench
    ? frenchDay(date, { weekday: 'short', day: 'numeric', month: 'short' })
    : jsonDate(date, 'EEE dd MMM')
  return `${day} ${localTime(date)} ${timezoneLabel(date)}`
}
