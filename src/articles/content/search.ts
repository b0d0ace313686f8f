import { upToDate } from '@/session/changes'
import { get, isRecord, post } from '@/session/http'
import type { Stream } from '@/session/types/Stream'
import type { Article, ServerDate } from '../types/Article'
import { readLists } from './Articles'
import { mergeByRounds } from './lists/merge'
import { content, latest } from './lists/state'
import { getArticlePermissions } from './permissions'

export interface SearchQuery {
  /** Terms and addresses to look for. */
  interests?: string[]
  sinceDays?: string | number
  sinceDate?: string
  lang?: string
  /** A stream, or one of `groups`. */
  sid?: string
  type?: string
  searchType?: string
  streamTitle?: string
  code?: string
  country?: string | string[]
  categories?: string[]
  domains?: string[]
  compliance?: boolean
  includeSharedBefore?: boolean
  includeRelatedShares?: boolean
  includeFuture?: boolean
  sort?: Record<string, 1 | -1>
}

export interface SavedSearch {
  searchObj: SearchQuery
  /** When it was saved. */
  date: string
}

/** The same before and after the server has saved a search. */
export const searchId = ({ date, searchObj: { interests, sinceDate = date } }: SavedSearch) =>
  `${sinceDate} ${interests?.join()}`

const groups = ['ALL', 'ALL CURATED', 'PROFESSIONAL', 'SUBSCRIBE', 'PERSONAL', 'All CORPORATE', 'Trending Streams']

type Answer = (Record<string, unknown> & { order?: Stream[]; since?: ServerDate }) | Article[] | null

/** "blocked": the search was for a site that the organisation has blocked. */
export type Found = Article[] | 'blocked'

/** Searches one stream or a group of streams; answers nothing when that failed. */
export async function runSearch(query: SearchQuery): Promise<Found | undefined> {
  const { account } = latest
  const answer = await post<Answer>('/loadArticleSearch', query)
  if (answer === undefined || account !== latest.account) return undefined
  if (!answer) return 'blocked'
  if (Array.isArray(answer)) return []
  if (!isRecord(answer)) return undefined

  if (groups.includes(query.sid ?? '')) {
    content.searchOrder = answer.order ?? []
    return markSearched(mergeByRounds(readLists(answer), content.searchOrder))
  }
  const found = answer[query.sid ?? '']
  return Array.isArray(found) ? markSearched(getArticlePermissions(found as Article[])) : []
}

function markSearched(articles: Article[]) {
  for (const article of articles) article.searched = true
  return articles
}

/** The newest first. */
export async function loadSavedSearches(quiet = false): Promise<SavedSearch[] | undefined> {
  const searches = await upToDate(() => get<SavedSearch[]>('/loadSavedSearches', undefined, { quiet }))
  return Array.isArray(searches) ? searches : undefined
}

async function findPosition(search: SavedSearch, quiet?: boolean): Promise<number | undefined> {
  const id = searchId(search)
  return (await loadSavedSearches(quiet))?.findIndex(saved => searchId(saved) === id)
}

/** Answers whether it was saved. */
export async function saveSearch(search: SavedSearch): Promise<boolean> {
  const findLost = async () => ((await findPosition(search, true)) ?? -1) >= 0 || undefined
  return (await post('/saveCustomSearchItem', search.searchObj, { findLost })) !== undefined
}

/** The server finds a search by its position, and another page may have saved or deleted some. */
export async function deleteSearch(search: SavedSearch) {
  const msg = (await findPosition(search)) ?? -1
  const findLost = async () => (await findPosition(search, true)) === -1 || undefined
  if (msg >= 0) await post('/deleteCustomSearchItem', { msg }, { findLost })
}
