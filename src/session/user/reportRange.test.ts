/*
 * Checks with a faked date that the default range is worked out at each read, not once at import.
 */
import { expect, test, vi } from 'vitest'
import { dayText } from '@/ui/format/dates'
import { reportRange } from './reportRange'

test('the reports’ range ends today, also when the app was started on another day', () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2027, 2, 31) })
  const range = () => [reportRange.chartStartDate, reportRange.chartEndDate].map(day => dayText(new Date(day)))
  // 31 March minus one month is 31 February, which `setMonth` rolls over to 3 March, as February
  // 2027 has 28 days.
  expect(range()).toEqual(['2027-03-03', '2027-03-31'])
  vi.setSystemTime(new Date(2027, 3, 2))
  expect(range()).toEqual(['2027-03-02', '2027-04-02'])
  vi.useRealTimers()
})
