import { getArticlePermissions } from '@/articles/content/permissions'
import { get, isRecord } from '@/session/http'
import { explainArchive, spansArchive } from '@/ui/dates/chooseDays'
import { minutesToUTC } from '@/ui/format/schedule'
import { held, listOrEmpty, type ShareLists } from './lists'

let latest = 0

/**
 * Shows the shares between these days ("yyyy-MM-dd") as the history. Returns whether they came; nothing when the user
 * has to choose other days, or did so meanwhile.
 */
export async function getHistory(start: string, end: string): Promise<boolean | undefined> {
  if (spansArchive(start, end)) return void explainArchive()
  const load = ++latest
  const days = { hBool: 't', sd: start, ed: end, tz: minutesToUTC() }
  const lists = await get<ShareLists>('/getSharesByDate', days, { inPassing: true })
  if (load !== latest) return undefined
  if (!isRecord(lists)) return false
  held.chosenDays = getArticlePermissions(listOrEmpty(lists.history))
  return true
}
