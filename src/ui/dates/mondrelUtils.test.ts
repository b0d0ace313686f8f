/*
 * Pins down which days a month's grid holds, which of them can be chosen and which classes they
 * get. Each test runs with the clock at noon on 18 March 2026, on which the expected `today`
 * classes rest. The last table draws the same days with the same options in three kinds of
 * calendar, so its columns differ by the kind alone.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { dayText } from '@/ui/format/dates'
import { buildDates, canChoose, dayClasses, firstOfMonth, stringToDate, type DayOptions } from './mondrelUtils'

beforeEach(() => void vi.useFakeTimers({ now: new Date('2026-03-18T12:00'), toFake: ['Date'] }))
// The time zone set by a test must not reach the next one.
afterEach(() => {
  vi.unstubAllEnvs()
  vi.useRealTimers()
})

describe.each(['America/Toronto', 'Europe/Paris', 'Pacific/Apia'])('in %s', zone => {
  test('a month has each day once, also when the clocks change', () => {
    vi.stubEnv('TZ', zone)
    for (let month = 0; month < 24; month++) {
      // The day comes to 3, which each month has; a 31st would roll over into the next month.
      // Steps of 24 hours could repeat or skip a day when the clocks change, and a repeated one
      // would leave fewer than 42 in the set.
      const days = buildDates(firstOfMonth(new Date(2026, month, 31 % 28))).map(dayText)
      expect(new Set(days).size).toBe(42)
      expect(days).toEqual([...days].sort())
    }
  })
})

test('a month starts with the first day of the week and ends with a whole week', () => {
  const page = (month: string, weekStartsOn: number, noExtraRows: boolean) => {
    const days = buildDates(firstOfMonth(stringToDate(month)), { weekStartsOn, noExtraRows }).map(dayText)
    return [days.length, days[0], days.at(-1)]
  }
  // February 2026 starts on a Sunday and has 28 days, so it fills four weeks exactly. With weeks
  // from Monday it needs five, from 26 January to 1 March.
  expect(page('2026-02-15', 0, false)).toEqual([42, '2026-02-01', '2026-03-14'])
  expect(page('2026-02-15', 0, true)).toEqual([28, '2026-02-01', '2026-02-28'])
  expect(page('2026-02-15', 1, true)).toEqual([35, '2026-01-26', '2026-03-01'])
  expect(dayText(firstOfMonth(new Date('2026-01-31T12:00'), 1))).toBe('2026-02-01')
})

// A text as `minDate` includes its own day, but a `Date` counts with its hour: 02:00 still admits
// 18 March, 12:00 doesn't.
test.each<[DayOptions, string, boolean]>([
  [{ minDate: '2026-03-18' }, '2026-03-18', true],
  [{ minDate: new Date('2026-03-18T02:00') }, '2026-03-18', true],
  [{ minDate: new Date('2026-03-18T12:00') }, '2026-03-18', false],
  [{ minDate: new Date('2026-03-17T12:00') }, '2026-03-18', true],
  [{ maxDate: '2026-03-18' }, '2026-03-18', true],
  [{ maxDate: '2026-03-18' }, '2026-03-19', false],
  [{ disabledDates: ['2026-03-18'] }, '2026-03-18', false],
  [{ calendarType: 'schedule' }, '2026-03-20', true],
])('with %o, %s can be chosen: %s', (options, day, can) => expect(canChoose(stringToDate(day), options)).toBe(can))

/**
 * 9 March is planned but lies before `minDate`, which shows that the limit wins.
 */
const options: DayOptions = {
  minDate: '2026-03-10',
  schedDates: ['2026-03-09', '2026-03-20'],
  activeDate: '2026-03-24',
  disabledDates: ['2026-03-12'],
  extendedClassDates: { '2026-03-20': 'message-both' },
}
const modes = [undefined, 'schedule', 'suggested'] as const

// The columns follow `modes`. `disabledDates` makes 12 March `unavailable` only in the first.
test.each([
  ['2026-02-28', ['priorMonth disabled', 'priorMonth disabled', 'priorMonth disabled']],
  ['2026-03-09', ['currentMonth disabled', 'currentMonth disabled', 'currentMonth disabled']],
  ['2026-03-12', ['currentMonth disabled unavailable', 'currentMonth disabled-schedule', 'currentMonth enabled']],
  ['2026-03-18', ['currentMonth enabled today', 'currentMonth todayDisabled', 'currentMonth todayDisabled enabled']],
  ['2026-03-20', ['currentMonth enabled', 'currentMonth enabled active both', 'currentMonth enabled active both']],
  [
    '2026-03-23',
    ['currentMonth currentlyActive active enabled', 'currentMonth disabled-schedule', 'currentMonth enabled'],
  ],
  ['2026-04-01', ['nextMonth enabled', 'nextMonth disabled-schedule', 'nextMonth enabled']],
])('%s has its classes in each kind of calendar', (day, expected) => {
  // Without the prefixes, `message-both` reads `both`. Joining the names makes their order count
  // too.
  const drawn = modes.map(calendarType =>
    dayClasses(stringToDate(day), stringToDate('2026-03-01'), ['2026-03-23'], { ...options, calendarType })
      .map(name => name.replace(/^(mondrel|message)-/, ''))
      .join(' '),
  )
  expect(drawn).toEqual(expected)
})
