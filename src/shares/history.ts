import { getArticlePermissions } from '@/articles/content/permissions'
import { get, isRecord } from '@/session/http'
import { explainArchive, spansArchive } from '@/ui/dates/chooseDays'
import { minutesToUTC } from '@/ui/format/schedule'
import { held, listed, type ShareLists } from './lists'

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
