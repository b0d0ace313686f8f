import type { Stream } from '@/session/types/Stream'
import type { Article } from '../../types/Article'
import type { Lists } from './state'

/** Merges the followed streams: in each round, every stream gives `count` articles, until all are in the list. */
export function mergeByRounds(lists: Lists, order: Stream[]): Article[] {
  const streams = order.filter(stream => stream.checked && lists[stream.sid]?.length)
  const merged: Article[] = []
  for (let round = 0, gave = true; gave; round++) {
    const before = merged.length
    for (const { sid, count } of streams) {
      const share = Math.max(1, count || 1)
      merged.push(...lists[sid]!.slice(round * share, (round + 1) * share))
    }
    gave = merged.length > before
  }
  return merged
}

/** A random order for each user. It stays the same after a new load, so that the user finds an article again. */
export function shuffle(list: Article[], userId = ''): Article[] {
  const keyed = list.map(article => ({ article, key: hash(userId + (article.artid ?? article.Link ?? article.auid)) }))
  return keyed.sort((a, b) => a.key - b.key).map(({ article }) => article)
}

/** The same number for the same text (FNV-1a). */
function hash(text: string): number {
  let mixed = 0x811c9dc5
  for (let at = 0; at < text.length; at++) mixed = Math.imul(mixed ^ text.charCodeAt(at), 0x01000193)
  return mixed
}
