import { computed, watch } from 'vue'
import { reportRange, user } from '@/session/UserData'
import { chooseDays, type Days } from '@/ui/dates/chooseDays'
import { dayText, toDate } from '@/ui/format/dates'
import { useLoaded } from '@/ui/lists/useLoaded'

const textOf = (date: Date | string) => dayText(toDate(date)!)

/** The days that all reports are about. */
export const reportDays = computed<Days>(() => [textOf(reportRange.chartStartDate), textOf(reportRange.chartEndDate)])

export async function openDatePicker(which: 'start' | 'end') {
  const chosen = await chooseDays(reportDays.value, which)
  if (chosen) [reportRange.chartStartDate, reportRange.chartEndDate] = chosen
}

/**
 * A report about the chosen days. It loads anew when the days, the account or `narrowedBy` change, and shows nothing
 * until then: figures must not stand under days that they aren't about.
 */
export function useReport<T>(ask: (...days: Days) => Promise<T | undefined>, narrowedBy: () => unknown = () => '') {
  const { answer, clear, load, phase } = useLoaded(() => ask(...reportDays.value))
  function loadAnew() {
    clear()
    void load()
  }
  watch([() => user.oid, () => String(reportDays.value), narrowedBy], loadAnew, { immediate: true })
  return { answer, phase, load }
}
