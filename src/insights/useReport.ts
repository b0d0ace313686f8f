import { watch } from 'vue'
import { onReturn } from '@/platform/onReturn'
import { keptParam } from '@/session/navigation'
import { reportRange, user } from '@/session/UserData'
import { chooseDays, type Days } from '@/ui/dates/chooseDays'
import { dayText, toDate } from '@/ui/format/dates'
import { useLoaded } from '@/ui/lists/useLoaded'

const textOf = (date: Date | string) => dayText(toDate(date)!)

/** The first and the last day of all reports. */
export const reportDays = (): Days => [textOf(reportRange.chartStartDate), textOf(reportRange.chartEndDate)]
const setDays = (days?: Days) => days && ([reportRange.chartStartDate, reportRange.chartEndDate] = days)

export const openDatePicker = async (which: 'start' | 'end') => setDays(await chooseDays(reportDays(), which))

/**
 * A report on the chosen days. It loads again when the days, the account or `narrowedBy` change. The old figures go at
 * once, because they belong to other days.
 */
export function useReport<T>(ask: (...days: Days) => Promise<T | undefined>, narrowedBy: () => unknown = () => '') {
  const kept = keptParam<Days | undefined>('days', undefined)
  setDays(kept.value)
  watch(
    () => reportRange.chosen && reportDays(),
    days => (kept.value = days),
    { immediate: true },
  )
  const report = useLoaded(() => ask(...reportDays()))
  function loadAnew() {
    report.clear()
    void report.load()
  }
  onReturn(() => report.phase.value === 'ready' && report.load())
  watch([() => user.oid, () => String(reportDays()), narrowedBy], loadAnew, { immediate: true })
  return report
}
