/*
 * Stamps an article with its card's place and the view around it, as `content` and the settings
 * stand at the call. The article itself is changed and returned, not copied.
 */
import { user } from '@/session/UserData'
import type { Article, SharePosition } from '../../types/Article'
import { content } from './state'

/** Stores on an article where its card was when it was shared or bookmarked. */
export function setArticlePosition<T extends Article>(
  article: T,
  pos: number | string,
  previousPos?: number | string | null,
  filter = '',
): T & { position: SharePosition } {
  const position = {
    index: toInteger(pos),
    prevIndex: toInteger(previousPos),
    activeStreams: filter ? streamsInView(article, filter) : [],
    daysAgo: content.daysAgo,
  }
  return Object.assign(article, { position })
}

/**
 * Text such as "7" gives 7; undefined, null and "" give null rather than NaN.
 */
function toInteger(value: number | string | null | undefined): number | null {
  const integer = parseInt(String(value), 10)
  return Number.isNaN(integer) ? null : integer
}

function streamsInView({ searched }: Article, filter: string): SharePosition['activeStreams'] {
  const order = (searched && content.searchOrder) || content.order || []
  if (filter === 'All') return order.filter(stream => stream.checked)
  if (filter.startsWith('RSS')) {
    // The last character is the index: "RSS-1" reads feed 1.
    const feed = user.settings.RSS?.[Number(filter.at(-1))]
    return feed ? [{ ...feed }] : []
  }
  // A filter that matches no stream type stays as plain text.
  return [order.find(stream => stream.type === filter) ?? filter]
}
