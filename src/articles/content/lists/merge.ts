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

export function shuffle<T>(list: T[]): T[] {
  const keyed = list.map(entry => ({ entry, key: Math.random() }))
  return keyed.sort((a, b) => a.key - b.key).map(({ entry }) => entry)
}
