import { computed, shallowRef, watch } from 'vue'
import { reportRange, user } from '@/session/UserData'
import { chooseDays, type Days } from '@/ui/dates/chooseDays'
import { dayText, toDate } from '@/ui/format/dates'

const textOf = (date: Date | string) => dayText(toDate(date)!)

/** The days that all reports are about. */
export const reportDays = computed<Days>(() => [textOf(reportRange.chartStartDate), textOf(reportRange.chartEndDate)])

export async function openDatePicker(which: 'start' | 'end') {
  const chosen = await chooseDays(reportDays.value, which)
  if (chosen) [reportRange.chartStartDate, reportRange.chartEndDate] = chosen
}

/**
 * What a report says about the days in force. Other days are asked for at once, and until their answer is there, nothing
 * is shown: figures never stand under days that they aren't about. The same goes for what else narrows it.
 */
export function useReport<T>(ask: (...days: Days) => Promise<T | undefined>, narrowedBy: () => unknown = () => '') {
  const answer = shallowRef<T>()
  const phase = shallowRef<'loading' | 'failed' | 'ready'>('loading')
  let newest = 0

  async function load() {
    const mine = ++newest
    phase.value = 'loading'
    answer.value = undefined
    const found = await ask(...reportDays.value)
    if (mine !== newest) return
    answer.value = found
    phase.value = found === undefined ? 'failed' : 'ready'
  }
  watch([() => user.oid, () => String(reportDays.value), narrowedBy], load, { immediate: true })

  return { answer, phase, load }
}
