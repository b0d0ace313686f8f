import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { openModal } from '../dialogs/modals'

/** The first and the last of some days, as "yyyy-MM-dd". */
export type Days = [start: string, end: string]

const YEARS_AT_HAND = 2

/** The first year that doesn't lie in the archive, which can't be asked together with the others. */
const firstYear = () => new Date().getUTCFullYear() - YEARS_AT_HAND

const firstDayAtHand = () => `${firstYear()}-01-01`
const lastDayArchived = () => `${firstYear() - 1}-12-31`

export const spansArchive = (start: string, end: string) => start < firstDayAtHand() && end >= firstDayAtHand()
export const explainArchive = () => showAlert(`${langDoc.controller.archivedShareWarning} ${firstYear()}.`)

const chooseDay = (day: string, minDate?: string, maxDate: string | Date = new Date()) =>
  openModal(() => import('@/ui/dates/DayModal.vue'), { day, minDate, maxDate })

/** Asks for another first or last day; for both, where only one of them would lie in the archive. */
export async function chooseDays([start, end]: Days, which: 'start' | 'end'): Promise<Days | undefined> {
  let first: string | undefined = start
  let last: string | undefined = end
  if (which === 'start') first = await chooseDay(start, undefined, end)
  else last = await chooseDay(end, start)
  if (!first || !last) return undefined

  if (spansArchive(first, last)) {
    await explainArchive()
    if (which === 'start') last = await chooseDay(lastDayArchived(), first, lastDayArchived())
    else first = await chooseDay(firstDayAtHand(), firstDayAtHand(), last)
  }
  return first && last ? [first, last] : undefined
}
