import { getArticlePermissions } from '@/articles/content/permissions'
import type { Article } from '@/articles/types/Article'
import { get, post } from '@/session/http'
import { dayText, type DateValue, toDate } from '@/ui/format/dates'

/** A range of whole days, as the server's reports take it. */
function buildQueryParams(start: DateValue, end: DateValue) {
  const first = toDate(start) ?? new Date()
  const last = toDate(end) ?? new Date()
  first.setHours(0, 0, 0, 0)
  last.setHours(23, 59, 59, 999)
  return {
    sd: dayText(first),
    sdtz: first.getTimezoneOffset(),
    ed: dayText(last),
    edtz: last.getTimezoneOffset(),
  }
}

export interface TopInterestRow {
  Term: string
}

/** What the organisation's readers care about, the strongest first. */
export const getOrganizationTopInterests = async (start: DateValue, end: DateValue, lang?: string) =>
  (await get<TopInterestRow[] | null>(
    '/getOrganizationTopInterests',
    { ...buildQueryParams(start, end), lang },
    { quiet: true },
  )) ?? []

/** Articles like another one. */
export async function getMoreLikeThis(article: Article): Promise<Article[] | undefined> {
  const found = await post<Article[]>('/getMoreLikeThis', { article })
  return Array.isArray(found) ? getArticlePermissions(found) : undefined
}
