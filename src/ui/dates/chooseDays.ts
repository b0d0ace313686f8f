import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { openModal } from '../dialogs/modals'
import { dayText } from '../format/dates'

/** The first and the last of some days, as "yyyy-MM-dd". */
export type Days = [start: string, end: string]

/** From this day of the last month until today. */
export function monthUntilToday(): Days {
  const start = new Date()
  start.setMonth(start.getMonth() - 1)
  return [dayText(start), dayText(new Date())]
}

const YEARS_AT_HAND = 2

/** The first year that doesn't lie in the archive, which can't be asked together with the others. */
const firstYear = () => new Date().getUTCFullYear() - YEARS_AT_HAND

const firstDayAtHand = () => `${firstYear()}-01-01`
const lastDayArchived = () => `${firstYear() - 1}-12-31`

export const spansArchive = (start: string, end: string) => start < firstDayAtHand() && end >= firstDayAtHand()
export const explainArchive = () => showAlert(`${langDoc.controller.archivedShareWarning} ${firstYear()}.`)

function chooseDay(which: 'start' | 'end', day: string, minDate?: string, maxDate: string | Date = new Date()) {
  const title = langDoc.topPosts[which === 'start' ? 'from' : 'to']
  return openModal(() => import('@/ui/dates/DayModal.vue'), { title, day, minDate, maxDate })
}

/** Whoever moves one end beyond the other takes that along; nothing lies ahead of today. */
function inOrder([start, end]: Days, chosen: string, which: 'start' | 'end'): Days {
  if (which === 'start' ? chosen <= end : start <= chosen) return which === 'start' ? [chosen, end] : [start, chosen]
  const length = Date.parse(end) - Date.parse(start)
  const other = new Date(Date.parse(chosen) + (which === 'start' ? length : -length)).toISOString().slice(0, 10)
  const today = dayText(new Date())
  return which === 'start' ? [chosen, other < today ? other : today] : [other, chosen]
}

/** Asks for another first or last day. */
export async function chooseRange(days: Days, which: 'start' | 'end'): Promise<Days | undefined> {
  const chosen = await chooseDay(which, which === 'start' ? days[0] : days[1])
  return chosen ? inOrder(days, chosen, which) : undefined
}

/** As `chooseRange`, for what has an archive: asks for both days where only one of them would lie there. */
export async function chooseDays(days: Days, which: 'start' | 'end'): Promise<Days | undefined> {
  const chosen = await chooseRange(days, which)
  if (!chosen) return undefined
  let [first, last]: [string | undefined, string | undefined] = chosen

  if (spansArchive(first!, last!)) {
    await explainArchive()
    if (which === 'start') last = await chooseDay('end', lastDayArchived(), first, lastDayArchived())
    else first = await chooseDay('start', firstDayAtHand(), firstDayAtHand(), last)
  }
  return first && last ? [first, last] : undefined
}
