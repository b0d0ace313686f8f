import { reactive } from 'vue'
import type { Stream } from '@/session/types/Stream'
import { onAccountSwitch } from '@/session/UserData'
import type { Article } from '../../types/Article'

export type Lists = Record<string, Article[]>

/** The members that are lists. */
export const listsIn = (members: object) =>
  Object.fromEntries(Object.entries(members).filter(([, list]) => Array.isArray(list))) as Lists

interface Content {
  /** One list for each stream, and "All" for all followed streams; null until they are loaded. */
  articles: Lists | null
  articleDate: number | null
  /** The user has changed interests, streams or sources since. */
  outdated: boolean
  /** Since when articles were loaded, and how many days ago that was; 0.1 is one hour. */
  sinceDate: number | null
  daysAgo: number | null
  /** The user's streams, in the server's order. */
  order: Stream[] | null
  /** The streams of the last search in a group of streams. */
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

/** Each number goes up with a change. An answer that was asked for under an earlier number comes too late. */
export const latest = {
  account: 0,
  /** The last load of all streams. */
  load: 0,
  isLoading: false,
  /** The lists as a whole: they have been replaced or cleared, or soon will be. */
  lists: 0,
}

/**
 * After the user's interests, streams or sources have changed: the next screen with articles has the server search
 * again.
 */
export function markOutdated() {
  latest.lists++
  content.outdated = true
}

export const isOutdated = () => content.outdated

/** After a long break: the next screen with articles loads them again and starts at the top. */
export function markExpired() {
  latest.lists++
  content.articleDate = null
}

/** Clears everything that belongs to the current account. */
export function initLocalData() {
  latest.account++
  latest.load++
  latest.isLoading = false
  latest.lists++
  Object.assign(content, { articles: null, articleDate: null, sinceDate: null, daysAgo: null, order: null })
}

onAccountSwitch(initLocalData)
