import { langDoc } from '@/session/LangService'
import type { RSSFeed } from '@/session/types/UserSettings'
import { user } from '@/session/UserData'
import { streamOf } from './sections/streams'

/** What the feed is asked to show: by its key, or by its title as addresses do. */
export interface RequestedView {
  filter?: string | null
  streamName?: string | null
}

export interface FeedView {
  /** "All", a stream's id, "RSS-" and the index of a feed, "Bookmarks" or "Previously Hidden Articles". */
  filter: string
  /** As `filter`, but "RSS" for every feed. */
  artType: string
  feed?: RSSFeed
}

export const BOOKMARKS = 'Bookmarks'
export const HIDDEN = 'Previously Hidden Articles'

export function readView({ filter, streamName }: RequestedView): FeedView {
  const key = filter || keyOf(streamName ?? '')
  if (!key.startsWith('RSS-')) return { filter: key, artType: key }
  return { filter: key, artType: 'RSS', feed: user.settings.RSS?.[Number(key.slice(4))] }
}

/** An unknown title shows "All". */
function keyOf(title: string): string {
  if (title === BOOKMARKS || title === HIDDEN) return title
  const stream = Object.values(user.settings.artStreams ?? {}).find(stream => stream.title === title)
  const feed = user.settings.RSS?.findIndex(feed => feed.title === title) ?? -1
  return stream?.sid ?? (feed >= 0 ? `RSS-${feed}` : 'All')
}

export function titleOfView({ artType, feed }: FeedView): string {
  const { bookmarks, previouslyHiddenArticles } = langDoc.service
  const titles: Record<string, string> = {
    All: langDoc.topPosts.allStreams,
    [BOOKMARKS]: bookmarks,
    [HIDDEN]: previouslyHiddenArticles,
    RSS: feed?.title ?? 'RSS',
  }
  return titles[artType] ?? streamOf(artType).title ?? ''
}
