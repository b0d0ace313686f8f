import { reactive, watch } from 'vue'
import type { Stream } from '@/session/types/Stream'
import { user } from '@/session/UserData'
import type { Article } from '../../types/Article'

export type Lists = Record<string, Article[]>

/** The lists among the members of an answer. */
export const listsIn = (members: object) =>
  Object.fromEntries(Object.entries(members).filter(([, list]) => Array.isArray(list))) as Lists

interface Content {
  /** One list for each stream, and "All" for the streams followed; null while nothing is held. */
  articles: Lists | null
  articleDate: number | null
  /** What is held doesn't follow from what the person has chosen since. */
  outdated: boolean
  /** Where the held lists begin, and how many days ago that was; 0.1 is an hour. */
  sinceDate: number | null
  daysAgo: number | null
  /** The person's streams as the server orders them. */
  order: Stream[] | null
  /** The streams of the last search in several of them. */
  searchOrder: Stream[] | null
}

export const content: Content = reactive({
  articles: null,
  articleDate: null,
  outdated: false,
  sinceDate: null,
  daysAgo: null,
  order: null,
  searchOrder: null,
})

/** Every article that the feed holds; one that came by two streams has a record for each. */
export const heldArticles = () => [...new Set(Object.values(content.articles ?? {}).flat())]

/**
 * Counts what makes an answer late: `account` the changes of the account, `loads` these and each load of all streams,
 * `lists` every time the held lists are replaced or forgotten. `answered` is the last load that is over.
 */
export const epoch = { account: 0, loads: 0, answered: 0, lists: 0 }

/** The person's interests, streams or sources have changed: the next screen with articles has them searched anew. */
export function searchAnew() {
  epoch.lists++
  content.outdated = true
}

/** Whether what is held no longer follows from what the person has chosen. */
export const isOutdated = () => content.outdated

/** Much time has passed: the next screen with articles loads them anew and begins at their top. */
export function growOld() {
  epoch.lists++
  content.articleDate = null
}

/** Forgets everything that belongs to the account in force. */
export function initLocalData() {
  epoch.account++
  epoch.answered = ++epoch.loads
  epoch.lists++
  Object.assign(content, { articles: null, articleDate: null, sinceDate: null, daysAgo: null, order: null })
}

watch(() => user.oid, initLocalData, { flush: 'sync' })
