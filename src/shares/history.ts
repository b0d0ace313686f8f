import { getArticlePermissions } from '@/articles/content/permissions'
import { get, isRecord } from '@/session/http'
import { explainArchive, spansArchive } from '@/ui/dates/chooseDays'
import { toDate } from '@/ui/format/dates'
import { changeMoment, minutesToUTC, scheduledDayText } from '@/ui/format/schedule'
import { held, listOrEmpty, type ShareLists } from './lists'

let latest = 0

const clockOn = (day: string, hours: number) =>
  minutesToUTC(changeMoment(new Date(), { day, time: { hours, minutes: 0 } }))
const dayBefore = (day: string) => new Date(Date.parse(day) - 86_400_000).toISOString().slice(0, 10)

/**
 * Shows the shares between these days ("yyyy-MM-dd") as the history. Returns whether they came; nothing when the user
 * has to choose other days, or did so meanwhile.
 */
export async function getHistory(start: string, end: string): Promise<boolean | undefined> {
  if (spansArchive(start, end)) return void explainArchive()
  const load = ++latest
  // The server uses one time difference for all days. With that of the end, summer time could hide an hour of the start.
  const tz = clockOn(end, 23)
  const sd = clockOn(start, 0) < tz ? dayBefore(start) : start
  const lists = await get<ShareLists>('/getSharesByDate', { hBool: 't', sd, ed: end, tz }, { inPassing: true })
  if (load !== latest) return undefined
  if (!isRecord(lists)) return false
  const shares = listOrEmpty(lists.history).filter(({ postTime }) => scheduledDayText(toDate(postTime)) >= start)
  held.chosenDays = getArticlePermissions(shares)
  return true
}
