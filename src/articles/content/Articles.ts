import { HOUR_IN_DAYS, sinceFromDays } from '@/platform/since'
import { upToDate } from '@/session/changes'
import { get, isRecord } from '@/session/http'
import { reloadOnceDone } from '@/session/leaving'
import type { Stream } from '@/session/types/Stream'
import { allSaved, user } from '@/session/UserData'
import { getStreamParams } from '@/ui/format/articles'
import { toDate } from '@/ui/format/dates'
import { shownCard } from '../card/shown'
import type { Article, ServerDate } from '../types/Article'
import { daysFromSince, wholeDaysSince } from './lists/daysBack'
import { mergeByRounds, shuffle } from './lists/merge'
import { content, latest, listsIn, type Lists } from './lists/state'
import { getArticlePermissions } from './permissions'

export * from './bookmarks'
export { getArticlePermissions } from './permissions'
export { setArticlePosition } from './lists/position'
export { initLocalData, isOutdated, markExpired, markOutdated } from './lists/state'

const FRESH = 20 * 60_000

type Answer = Record<string, unknown> & { order?: Stream[]; since?: ServerDate; refresh?: boolean }

/** `daysAgo` is how many days the articles go back. */
export interface Loaded {
  articles: Article[]
  daysAgo: number | null
}

export interface Page extends Loaded {
  /** "more": there may be more articles; "end": there are none; "failed": the user can try again. */
  outcome: 'more' | 'end' | 'failed'
}

// What has been loaded.

/** The list itself, not a copy: changes in it show on every screen. */
export const getArticleArr = (key: string): Article[] => content.articles?.[key] ?? []
export const loadArticles = () => content.articles
export const getArticleOrder = () => content.order

export const isValidArticleStreams = () =>
  !content.outdated && content.articleDate !== null && Date.now() - content.articleDate <= FRESH

/** How many whole days the loaded articles go back. */
export const getSearchDaysAgo = () =>
  content.sinceDate === null ? 7 : Math.floor((Date.now() - content.sinceDate) / 86_400_000)

export type Sort = 'Newest' | 'clicks' | 'likesAndComments'

const measures: Record<Sort, (article: Article) => number> = {
  Newest: ({ CreatedOn }) => toDate(CreatedOn)?.getTime() ?? 0,
  clicks: ({ statistics }) => statistics?.clicks ?? 0,
  likesAndComments: ({ statistics }) => (statistics?.likes ?? 0) + (statistics?.comments ?? 0),
}

/**
 * Articles with the most reactions first, without those that have none. "Newest" sorts the loaded list itself, so that
 * the next pages follow it.
 */
export function filterEngagement(kind: Sort, sid = ''): Article[] {
  const list = getArticleArr(sid || 'All')
  const measure = measures[kind]
  const sorted = kind === 'Newest' ? list : list.filter(article => measure(article) > 0)
  return sorted.sort((a, b) => measure(b) - measure(a))
}

// Loading.

const streamOf = (sid: string) => content.order?.find(stream => stream.sid === sid)

/** The server sends "All" and the streams page by page; bookmarks and feeds come whole. */
const canBePaged = (key: string) => key === 'All' || !!streamOf(key)

export interface LoadOptions {
  /** Loads again even if the articles are still fresh. */
  reload?: boolean
  /** Has the server search again with the user's current terms and streams. */
  getNew?: boolean
  /** How many days back; if absent, as many as last time. */
  daysAgo?: number | null
}

/**
 * The articles of a stream or of "All". Loads all streams unless the loaded ones are still fresh. Answers nothing when
 * that failed, or when the account has changed in the meantime.
 */
export async function getArticles(key: string, options: LoadOptions = {}): Promise<Loaded | undefined> {
  if (!content.articles || latest.isLoading || options.reload || !isValidArticleStreams())
    return loadStreams(key, options)

  const list = getArticleArr(key)
  for (let at = list.length - 1; at >= 0; at--) if (shownCard(list[at]!).shared) list.splice(at, 1)
  if (list.length || !canBePaged(key)) return { articles: list, daysAgo: content.daysAgo }
  const page = await getMoreArticles(key)
  return page.outcome === 'failed' ? undefined : page
}

let newest: Promise<boolean>

/**
 * Loads all streams. Of several loads at the same time, all callers get the answer of the last one. If that fails, the
 * old articles stay.
 */
async function loadStreams(key: string, options: LoadOptions): Promise<Loaded | undefined> {
  const { account } = latest
  newest = replaceStreams(options)
  let came = false
  for (let awaited; awaited !== newest;) came = await (awaited = newest)
  return came && content.articles && account === latest.account
    ? { articles: getArticleArr(key), daysAgo: content.daysAgo }
    : undefined
}

async function replaceStreams(options: LoadOptions): Promise<boolean> {
  const { getNew, daysAgo } = options
  const days = daysAgo ?? content.daysAgo
  const load = ++latest.load
  latest.isLoading = true
  const params = { n: getNew || content.outdated ? 't' : null, sDate: days === null ? null : sinceFromDays(days) }
  // The server searches by the settings that it has, and some may still be on their way.
  if (params.n) await allSaved()
  if (load !== latest.load) return false
  const { lists } = latest
  const ask = () => get<Answer>('/getArticles', params)
  // Before there are articles, the user can't have bookmarked or hidden any.
  const answer = await (content.articles ? upToDate(ask) : ask())
  if (load !== latest.load) return false
  // The user has changed interests, streams or sources once more.
  if (params.n && lists !== latest.lists) return replaceStreams(options)
  latest.isLoading = false
  if (answer?.refresh) reloadOnceDone()
  if (!isRecord(answer) || answer.refresh) return false
  if (params.n) content.outdated = false
  content.order = Array.isArray(answer.order) ? answer.order : []
  replaceLists(answer, content.order)
  if (daysAgo === HOUR_IN_DAYS) content.daysAgo = daysAgo
  return true
}

/** `quiet` loads ahead: the user hasn't asked for the page yet. */
export async function getMoreArticles(key: string, daysBack?: number | null, quiet = false): Promise<Page> {
  // Without a date, a newly approved article would make the server start the stream again.
  const days = daysBack ?? (streamOf(key)?.isApprovalRequired ? 7 : null)
  const { lists } = latest
  const params = { type: key, sDate: days === null ? null : sinceFromDays(days) }
  const answer = await get<Answer>('/getMoreArticles', params, { quiet })

  const result = (outcome: Page['outcome'], daysAgo = content.daysAgo) => ({
    articles: getArticleArr(key),
    daysAgo,
    outcome,
  })
  // The lists were replaced while the page was on its way.
  if (lists !== latest.lists) return result('more')
  if (!isRecord(answer)) return result('failed')

  const before = getArticleArr(key).length
  appendPage(key, answer)
  return result(
    getArticleArr(key).length > before ? 'more' : 'end',
    answer.since ? wholeDaysSince(answer.since) : content.daysAgo,
  )
}

/** The articles of an answer by stream, with their sharing permissions. */
export function readLists(answer: Answer): Lists {
  const { order: _, ...members } = answer
  const lists = listsIn(members)
  getArticlePermissions(Object.values(lists).flat())
  return lists
}

function replaceLists(answer: Answer, order: Stream[]) {
  latest.lists++
  const lists = readLists(answer)
  const all = mergeByRounds(lists, order)
  if (storePeriod(answer)) {
    for (const { sid, type } of order.filter(stream => lists[stream.sid])) {
      if (type === 'PERS' || type === 'PROF') lists[sid] = shuffle(lists[sid]!, user.settings.uuid)
      if (getStreamParams(sid)?.isSequential)
        lists[sid]!.sort((a, b) => (a.sequentialOrder ?? 0) - (b.sequentialOrder ?? 0))
    }
  }
  content.articles = { ...lists, All: all }
}

function appendPage(key: string, answer: Answer) {
  if (!content.articles) return
  const lists = readLists(answer)
  for (const [sid, page] of Object.entries(lists))
    if (key === 'All' || key === sid) (content.articles[sid] ??= []).push(...page)
  ;(content.articles.All ??= []).push(...mergeByRounds(lists, content.order ?? []))
  storePeriod(answer)
}

/** Stores how far back the answer goes; answers whether it said so. */
function storePeriod({ since }: Answer): boolean {
  const start = toDate(since)
  if (!start) return false
  content.sinceDate = start.getTime()
  content.daysAgo = daysFromSince(start.getTime())
  content.articleDate = Date.now()
  return true
}
