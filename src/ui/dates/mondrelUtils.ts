import { dayText } from '@/ui/format/dates'
import { scheduledDayText } from '@/ui/format/schedule'

/** A calendar day is a date at three in the morning, so that a change of the clocks can't move it to another day. */
const HOUR = 3

const calendarDay = (year: number, month: number, day: number) => new Date(year, month, day, HOUR)

/** The calendar day of "yyyy-MM-dd", or a copy of a date. */
export function stringToDate(value: Date | string): Date {
  if (value instanceof Date) return new Date(value)
  const [year, month, day] = value.split('-').map(Number) as [number, number, number]
  return calendarDay(year, month - 1, day)
}

/** `offset`: how many months later. */
export const firstOfMonth = (date: Date, offset = 0) => calendarDay(date.getFullYear(), date.getMonth() + offset, 1)

export interface GridOptions {
  /** 0 for Sunday. */
  weekStartsOn?: number
  /** Shows only the weeks of the month, not always six. */
  noExtraRows?: boolean
}

/** The days to show for a month, in whole weeks. */
export function buildDates(first: Date, { weekStartsOn = 0, noExtraRows = false }: GridOptions = {}): Date[] {
  const before = (first.getDay() - weekStartsOn + 7) % 7
  const days = new Date(first.getFullYear(), first.getMonth() + 1, 0).getDate()
  const cells = noExtraRows ? Math.ceil((before + days) / 7) * 7 : 42
  return Array.from({ length: cells }, (_, index) =>
    calendarDay(first.getFullYear(), first.getMonth(), 1 - before + index),
  )
}

export interface DayOptions {
  minDate?: Date | string
  maxDate?: Date | string
  /** By default, it is the day in the user's time zone, as for all that is planned. */
  today?: string
  /** The current day, such as that of the edited share. */
  activeDate?: Date | string
  disabledDates?: string[]
  /** Days with something planned. */
  schedDates?: string[]
  /** Another class for such a day. */
  extendedClassDates?: Record<string, string>
  /** "schedule" offers only days with something planned, "suggested" all days. */
  calendarType?: 'schedule' | 'suggested'
}

const inRange = (day: Date, { minDate, maxDate }: DayOptions) =>
  !(minDate && day < stringToDate(minDate)) && !(maxDate && day > stringToDate(maxDate))

export const canChoose = (day: Date, options: DayOptions) =>
  inRange(day, options) && !options.disabledDates?.includes(dayText(day))

export function dayClasses(day: Date, shownMonth: Date, chosen: string[], options: DayOptions): string[] {
  const { activeDate, calendarType, disabledDates, extendedClassDates, schedDates } = options
  const text = dayText(day)
  const isToday = text === (options.today ?? scheduledDayText())
  const month = text.slice(0, 7)
  const shown = dayText(shownMonth).slice(0, 7)
  const current = activeDate ? text === dayText(stringToDate(activeDate)) : false

  const names = [month < shown ? 'mondrel-priorMonth' : month > shown ? 'mondrel-nextMonth' : 'mondrel-currentMonth']
  if (current || (!calendarType && chosen.includes(text))) names.push('mondrel-currentlyActive', 'mondrel-active')

  if (!calendarType) {
    names.push(canChoose(day, options) ? 'mondrel-enabled' : 'mondrel-disabled')
    if (disabledDates?.includes(text)) names.push('mondrel-unavailable')
    if (isToday) names.push('mondrel-today')
  } else if (!inRange(day, options)) names.push('mondrel-disabled')
  else if (schedDates?.includes(text)) {
    names.push('mondrel-enabled', 'mondrel-active')
    if (extendedClassDates?.[text]) names.push(extendedClassDates[text])
  } else {
    if (isToday) names.push('mondrel-todayDisabled')
    if (calendarType === 'suggested') names.push('mondrel-enabled')
    else if (!isToday) names.push('mondrel-disabled-schedule')
  }
  return names
}
