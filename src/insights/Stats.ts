import { getArticlePermissions } from '@/articles/content/permissions'
import type { Article } from '@/articles/types/Article'
import { get, post } from '@/session/http'
import { dayText, type DateValue, toDate } from '@/ui/format/dates'
import type { InsightSummary, LeaderboardEntry, OfferSummary, Responses, TopInterestRow, UserGroups } from './records'

/** Whole days, with the time zone's offset at both ends: it may change in between. */
export function buildQueryParams(start: DateValue, end: DateValue) {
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

type Days = [start: DateValue, end: DateValue]

const none: Responses = { shares: 0, clicks: 0, likes: 0, comments: 0 }

/** The server may leave out the networks and kinds of content that the user doesn't have. */
const noFigures: InsightSummary = {
  ...none,
  articles: 0,
  media: 0,
  totalReaders: 0,
  repeatReaders: 0,
  article: none,
  pdf: none,
  video: none,
  image: none,
  text: none,
  linkedIn: none,
  facebook: none,
  twitter: none,
  instagram: none,
  deviceShare: none,
  extraNetworks: none,
}

export async function getUserInsights(...days: Days): Promise<InsightSummary | undefined> {
  const summary = await get<Partial<InsightSummary>>('/getUserInsights', buildQueryParams(...days))
  return summary && { ...noFigures, ...summary }
}

export const getOfferData = (...days: Days) => get<OfferSummary>('/getOfferSummary', buildQueryParams(...days))

/** The interests of the user's readers, the strongest first. */
export const getTopInterests = (...days: Days) =>
  get<TopInterestRow[]>('/getUserTopInterests', buildQueryParams(...days))

/** The interests of the organisation's readers, the strongest first. */
export const getOrganizationTopInterests = (start: DateValue, end: DateValue, lang?: string, quiet = false) =>
  get<TopInterestRow[]>('/getOrganizationTopInterests', { ...buildQueryParams(start, end), lang }, { quiet })

// Leaders.

/** `grp` is one of the organisation's groups; without it, all are ranked. */
export const getLeaderboard = (sd: string, ed: string, grp = '') =>
  get<LeaderboardEntry[]>('/getLeaderboard', { sd, ed, grp })

export const getUserGroups = () => get<UserGroups>('/getUserGroups')

/** Whether the user ever shared anything; nothing when the request fails. */
export async function userHasPosted(): Promise<boolean | undefined> {
  const ed = new Date().toISOString().slice(0, 10)
  const posts = await get<unknown[]>('/getSinglePost', { sd: '1970-01-01', ed })
  return Array.isArray(posts) ? posts.length > 0 : undefined
}

// The next two answer an empty list when they fail: a leader's profile shows the rest without them.

export const getTopInterestsForUser = async (start: DateValue, end: DateValue, uuid: string) =>
  (await get<TopInterestRow[]>('/getUserTopInterests', { ...buildQueryParams(start, end), uuid })) ?? []

export const getLeaderTopStreams = async (start: DateValue, end: DateValue, uuid: string) =>
  (await get<string[]>('/getLeaderTopStreams', { ...buildQueryParams(start, end), uuid })) ?? []

export async function getMoreLikeThis(article: Article): Promise<Article[] | undefined> {
  const found = await post<Article[]>('/getMoreLikeThis', { article })
  return Array.isArray(found) ? getArticlePermissions(found) : undefined
}
