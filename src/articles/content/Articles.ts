import { sinceFromDays } from '@/platform/since'
import { reloadTheApp } from '@/platform/windows'
import { get, isRecord } from '@/session/http'
import type { Stream } from '@/session/types/Stream'
import { getStreamParams } from '@/ui/format/articles'
import { toDate } from '@/ui/format/dates'
import type { Article, ServerDate } from '../types/Article'
import { mergeByRounds, shuffle } from './lists/merge'
import { content, epoch, listsIn, type Lists } from './lists/state'
import { daysFromSince, wholeDaysSince } from './lists/window'
import { getArticlePermissions } from './permissions'

export * from './bookmarks'
export { getArticlePermissions } from './permissions'
export { setArticlePosition } from './lists/position'
export { growOld, initLocalData, isOutdated, searchAnew } from './lists/state'

const FRESH = 20 * 60_000

type Answer = Record<string, unknown> & { order?: Stream[]; since?: ServerDate; refresh?: boolean }

/** The articles of a stream or of "All", and how many days they go back. */
export interface Loaded {
  articles: Article[]
  daysAgo: number | null
}

export interface Page extends Loaded {
  /** "more": there may be others; "end": that was all; "failed": it can be tried again. */
  outcome: 'more' | 'end' | 'failed'
}

// What is held.

/** The held list of a stream or of "All" itself: what changes in it changes on every screen. */
export const getArticleArr = (key: string): Article[] => content.articles?.[key] ?? []
export const loadArticles = () => content.articles
export const getArticleOrder = () => content.order

export const isValidArticleStreams = () =>
  !content.outdated && content.articleDate !== null && Date.now() - content.articleDate <= FRESH

/** Whole days that the held articles go back. */
export const getSearchDaysAgo = () =>
  content.sinceDate === null ? 7 : Math.floor((Date.now() - content.sinceDate) / 86_400_000)

export type Sort = 'Newest' | 'clicks' | 'likesAndComments'

const measures: Record<Sort, (article: Article) => number> = {
  Newest: ({ CreatedOn }) => toDate(CreatedOn)?.getTime() ?? 0,
  clicks: ({ statistics }) => statistics?.clicks ?? 0,
  likesAndComments: ({ statistics }) => (statistics?.likes ?? 0) + (statistics?.comments ?? 0),
}

/**
 * The articles that people responded to, those with the most first. "Newest" puts the held list itself into order,
 * so that the pages to come follow it.
 */
export function filterEngagement(kind: Sort, sid = ''): Article[] {
  const list = getArticleArr(sid || 'All')
  const measure = measures[kind]
  const sorted = kind === 'Newest' ? list : list.filter(article => measure(article) > 0)
  return sorted.sort((a, b) => measure(b) - measure(a))
}

// Loading.

const streamOf = (sid: string) => content.order?.find(stream => stream.sid === sid)

/** Lists that the server continues; bookmarks, feeds and the like come whole. */
const canBePaged = (key: string) => key === 'All' || !!streamOf(key)

export interface LoadOptions {
  /** Loads anew what is held. */
  reload?: boolean
  /** Has the server search anew, with the person's present terms and streams. */
  getNew?: boolean
  /** Days back; without it, as far as the last time. */
  daysAgo?: number | null
}

/**
 * The articles of a stream or of "All": those held while they are fresh, else all streams are loaded. Answers nothing
 * when that failed, or when the account has changed meanwhile.
 */
export async function getArticles(key: string, options: LoadOptions = {}): Promise<Loaded | undefined> {
  const isLoading = epoch.answered !== epoch.loads
  if (!content.articles || isLoading || options.reload || !isValidArticleStreams()) return loadStreams(key, options)

  const list = getArticleArr(key)
  for (let at = list.length - 1; at >= 0; at--) if (list[at]!.shared) list.splice(at, 1)
  if (list.length || !canBePaged(key)) return { articles: list, daysAgo: content.daysAgo }
  const page = await getMoreArticles(key)
  return page.outcome === 'failed' ? undefined : page
}

let newest: Promise<boolean>

/**
 * Loads all streams. Of several loads at a time the last one counts, whichever answer comes first, for all who ask. What
 * was held stays when that one fails.
 */
async function loadStreams(key: string, options: LoadOptions): Promise<Loaded | undefined> {
  const { account } = epoch
  newest = replaceStreams(options)
  let came = false
  for (let awaited; awaited !== newest;) came = await (awaited = newest)
  return came && content.articles && account === epoch.account
    ? { articles: getArticleArr(key), daysAgo: content.daysAgo }
    : undefined
}

async function replaceStreams({ getNew, daysAgo }: LoadOptions): Promise<boolean> {
  const days = daysAgo ?? content.daysAgo
  const load = ++epoch.loads
  const params = { n: getNew || content.outdated ? 't' : null, sDate: days === null ? null : sinceFromDays(days) }
  const answer = await get<Answer>('/getArticles', params, { inPassing: true })
  if (load !== epoch.loads) return false
  epoch.answered = load
  if (answer?.refresh) reloadTheApp(true)
  if (!isRecord(answer) || answer.refresh) return false
  if (params.n) content.outdated = false
  content.order = Array.isArray(answer.order) ? answer.order : []
  replaceLists(answer, content.order)
  if (daysAgo === 0.1) content.daysAgo = daysAgo
  return true
}

/** Asks for the next articles of a stream or of "All"; `quiet` when nobody waits for them yet. */
export async function getMoreArticles(key: string, daysBack?: number | null, quiet = false): Promise<Page> {
  // What has been approved meanwhile must not begin a stream anew.
  const days = daysBack ?? (streamOf(key)?.isApprovalRequired ? 7 : null)
  const { lists } = epoch
  const params = { type: key, sDate: days === null ? null : sinceFromDays(days) }
  const answer = await get<Answer>('/getMoreArticles', params, { quiet, inPassing: true })

  const held = (outcome: Page['outcome'], daysAgo = content.daysAgo) => ({
    articles: getArticleArr(key),
    daysAgo,
    outcome,
  })
  // The lists that the page belonged to are gone.
  if (lists !== epoch.lists) return held('more')
  if (!isRecord(answer)) return held('failed')

  const before = getArticleArr(key).length
  appendPage(key, answer)
  return held(
    getArticleArr(key).length > before ? 'more' : 'end',
    answer.since ? wholeDaysSince(answer.since) : content.daysAgo,
  )
}

/** The articles of an answer by stream, with what may be done with each. */
export function readLists(answer: Answer): Lists {
  const { order: _, ...members } = answer
  const lists = listsIn(members)
  getArticlePermissions(Object.values(lists).flat())
  return lists
}

/** Puts the answer of a full load in the place of all that is held. */
function replaceLists(answer: Answer, order: Stream[]) {
  epoch.lists++
  const lists = readLists(answer)
  const all = mergeByRounds(lists, order)
  if (readWindow(answer)) {
    for (const { sid, type } of order.filter(stream => lists[stream.sid])) {
      if (type === 'PERS' || type === 'PROF') lists[sid] = shuffle(lists[sid]!)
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
  readWindow(answer)
}

/** Takes over how far back an answer goes, when it says so. */
function readWindow({ since }: Answer): boolean {
  const start = toDate(since)
  if (!start) return false
  content.sinceDate = start.getTime()
  content.daysAgo = daysFromSince(start.getTime())
  content.articleDate = Date.now()
  return true
}
