import type { Sort } from '@/articles/content/Articles'
import { latest } from '@/articles/content/lists/state'
import type { TermImprovementCard } from '@/articles/types/TermImprovementCard'
import { presentPlace, type Place } from '@/ui/place'

/** How the user left the feed. */
export interface FeedPlace {
  at: Place
  totalToShow: number
  sectionsToShow: number
  sort: Sort
  /** The suggested interest terms, if they were shown. */
  terms?: TermImprovementCard
  /** The number of the lists in the store, see `latest`. */
  lists: number
}

const places = new Map<string, FeedPlace>()

/** Stores the place under several keys: the visit and the view. */
export function keepPlace(keys: string[], shown: Omit<FeedPlace, 'at' | 'lists'>) {
  const at = presentPlace()
  for (const [key, { lists }] of places) if (lists !== latest.lists) places.delete(key)
  for (const key of keys) places.set(key, { ...shown, at, lists: latest.lists })
}

/** The stored place, unless the lists have been replaced since. */
export function placeOf(key: string): FeedPlace | undefined {
  const place = places.get(key)
  return place?.lists === latest.lists ? place : undefined
}
