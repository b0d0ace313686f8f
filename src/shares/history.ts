import { getArticlePermissions } from '@/articles/content/permissions'
import { showAlert } from '@/session/alerts'
import { get, isRecord } from '@/session/http'
import { langDoc } from '@/session/LangService'
import { minutesToUTC } from '@/ui/format/schedule'
import { held, listed, type ShareLists } from './lists'

const YEARS_AT_HAND = 2

/** The first year that doesn't lie in the archive, which can't be asked together with the others. */
const firstYear = () => new Date().getUTCFullYear() - YEARS_AT_HAND

export const firstDayAtHand = () => `${firstYear()}-01-01`
export const lastDayArchived = () => `${firstYear() - 1}-12-31`

export const spansArchive = (start: string, end: string) => start < firstDayAtHand() && end >= firstDayAtHand()
export const explainArchive = () => showAlert(`${langDoc.controller.archivedShareWarning} ${firstYear()}.`)

let latest = 0

/**
 * Puts the shares of these days, given as "yyyy-MM-dd", in the place of the history. Says whether they came; nothing
 * when the person has been told to choose other days, or has done so meanwhile.
 */
export async function getHistory(start: string, end: string): Promise<boolean | undefined> {
  if (spansArchive(start, end)) return void explainArchive()
  const load = ++latest
  const days = { hBool: 't', sd: start, ed: end, tz: minutesToUTC() }
  const lists = await get<ShareLists>('/getSharesByDate', days, { inPassing: true })
  if (load !== latest) return undefined
  if (!isRecord(lists)) return false
  held.chosenDays = getArticlePermissions(listed(lists.history))
  return true
}
