import { reactive } from 'vue'
import { upToDate } from '@/session/changes'
import { get, isRecord, post } from '@/session/http'
import { currentLang } from '@/session/LangService'
import type { RSSFeed } from '@/session/types/UserSettings'
import { allSaved, onAccountSwitch, user } from '@/session/UserData'
import { localTime, toDate } from '@/ui/format/dates'
import type { Article, ServerDate } from '../types/Article'
import { removeArticleFromServer } from './bookmarks'
import { takeOut } from './lists/identity'
import { listsIn, type Lists } from './lists/state'
import { getArticlePermissions } from './permissions'

const FRESH = 60 * 60_000

interface Feeds {
  /** The key is the address of the feed. */
  articles: Lists | null
  articleDate: number
  /** When the server last read the feeds. */
  refreshDate: Date | null
}

const empty = (): Feeds => ({ articles: null, articleDate: 0, refreshDate: null })
const feeds = reactive(empty())
onAccountSwitch(() => Object.assign(feeds, empty()))

/** False as well when a feed has been added. */
const isFresh = () =>
  Date.now() - feeds.articleDate < FRESH && !!user.settings.RSS?.every(({ link }) => feeds.articles?.[link])

/** Articles of the user's feeds by feed address; nothing when they couldn't be loaded. */
export async function getArticles(reload = false): Promise<Lists | undefined> {
  if (feeds.articles && !reload && isFresh()) return feeds.articles
  // The user may have added a feed.
  await allSaved()
  const answer = await upToDate(() =>
    get<Lists & { date?: ServerDate }>('/getRSSArticles', { flush: reload ? 'y' : null }),
  )
  if (!isRecord(answer)) return undefined
  const { date, ...members } = answer
  const articles = listsIn(members)
  getArticlePermissions(Object.values(articles).flat())
  Object.assign(feeds, { articles, articleDate: Date.now(), refreshDate: toDate(date) ?? null })
  return feeds.articles!
}

/** When the server last read the feeds: the time, with the weekday unless it was today. */
export function getRSSRefreshDate(): string {
  const date = feeds.refreshDate
  if (!date) return ''
  const lang = currentLang() === 'fr' ? 'fr-CA' : 'en-US'
  const today = date.toDateString() === new Date().toDateString()
  return [localTime(date), !today && date.toLocaleDateString(lang, { weekday: 'long' })].filter(Boolean).join(' ')
}

/** Removes an article at once and puts it back when the server refuses. Answers whether it was removed. */
export async function removeArticles(article: Article, fromServer = true): Promise<boolean> {
  const feed = feeds.articles?.[article.rssLink ?? '']
  const putBack = feed && takeOut(feed, article)
  if (!fromServer || (await removeArticleFromServer(article))) return true
  putBack?.()
  return false
}

/** The feeds of a site; "domainBlocked" when the organisation doesn't allow it. */
export async function checkRSS(site: string): Promise<RSSFeed[] | 'domainBlocked' | undefined> {
  const found = await post<(RSSFeed | 'domainBlocked')[]>('/findRSS', { msg: site })
  if (!Array.isArray(found)) return found === undefined ? undefined : []
  return found[0] === 'domainBlocked' ? found[0] : (found as RSSFeed[])
}
