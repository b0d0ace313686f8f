import { computed, shallowRef } from 'vue'
import { onReturn } from '@/platform/onReturn'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { keptParam } from '@/session/navigation'
import { openModal } from '../dialogs/modals'
import { dayText } from '../format/dates'
import { stringToDate, type DayOptions } from './mondrelUtils'

/** As "yyyy-MM-dd". */
export type Days = [start: string, end: string]

const deviceDay = () => dayText(new Date())

/** `today` is another day than the device's in the user's time zone; see `scheduledDayText`. */
export function monthUntilToday(today = deviceDay()): Days {
  const start = stringToDate(today)
  start.setMonth(start.getMonth() - 1)
  return [dayText(start), today]
}

/** The days of a list: the last month, until the user chooses others. */
export function useLastMonth(today = deviceDay) {
  const chosen = keptParam<Days | undefined>('days', undefined)
  const lastMonth = shallowRef(monthUntilToday(today()))
  // The page may have been open since yesterday.
  onReturn(() => (lastMonth.value = monthUntilToday(today())))
  return computed({
    get: () => chosen.value ?? lastMonth.value,
    set: days => (chosen.value = days === lastMonth.value ? undefined : days),
  })
}

/** Older shares are in an archive, which can't be searched together with newer ones. */
const YEARS_BEFORE_ARCHIVE = 2

const firstYear = () => new Date().getUTCFullYear() - YEARS_BEFORE_ARCHIVE
const firstDay = () => `${firstYear()}-01-01`
const lastDayArchived = () => `${firstYear() - 1}-12-31`

export const spansArchive = (start: string, end: string) => start < firstDay() && end >= firstDay()
export const explainArchive = () => showAlert(`${langDoc.controller.archivedShareWarning} ${firstYear()}.`)

function chooseDay(which: 'start' | 'end', day: string, range: Pick<DayOptions, 'minDate' | 'maxDate' | 'today'>) {
  const title = langDoc.topPosts[which === 'start' ? 'from' : 'to']
  return openModal(() => import('@/ui/dates/DayModal.vue'), { title, day, ...range })
}

/** A first day after the last one moves the last one too, and the other way round. No day is after today. */
function inOrder([start, end]: Days, chosen: string, which: 'start' | 'end', today: string): Days {
  if (which === 'start' ? chosen <= end : start <= chosen) return which === 'start' ? [chosen, end] : [start, chosen]
  const length = Date.parse(end) - Date.parse(start)
  const other = new Date(Date.parse(chosen) + (which === 'start' ? length : -length)).toISOString().slice(0, 10)
  return which === 'start' ? [chosen, other < today ? other : today] : [other, chosen]
}

/** Lets the user change the first or the last day. */
export async function chooseRange(days: Days, which: 'start' | 'end', today = deviceDay()): Promise<Days | undefined> {
  const chosen = await chooseDay(which, which === 'start' ? days[0] : days[1], { maxDate: today, today })
  return chosen ? inOrder(days, chosen, which, today) : undefined
}

/** `chooseRange` for shares: when only one of the days is in the archive, the user chooses the other one too. */
export async function chooseDays(days: Days, which: 'start' | 'end', today?: string): Promise<Days | undefined> {
  const chosen = await chooseRange(days, which, today)
  if (!chosen) return undefined
  let [first, last]: [string | undefined, string | undefined] = chosen

  if (spansArchive(first!, last!)) {
    await explainArchive()
    if (which === 'start')
      last = await chooseDay('end', lastDayArchived(), { minDate: first, maxDate: lastDayArchived() })
    else first = await chooseDay('start', firstDay(), { minDate: firstDay(), maxDate: last })
  }
  return first && last ? [first, last] : undefined
}
