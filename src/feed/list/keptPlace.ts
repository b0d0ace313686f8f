import type { Sort } from '@/articles/content/Articles'
import { latest } from '@/articles/content/lists/state'
import { cardsInView, type CardInView } from '@/articles/grid/scrollPosition'
import type { TermImprovementCard } from '@/articles/types/TermImprovementCard'

/** Where the user was in the feed. */
export interface Place {
  totalToShow: number
  sectionsToShow: number
  sort: Sort
  /** The suggested interest terms, if they were shown. */
  terms?: TermImprovementCard
  cards: CardInView[]
  /** The number of the lists in the store, see `latest`. */
  lists: number
}

const places = new Map<string, Place>()

/** Stores the place under several keys: the visit and the view. */
export function keepPlace(keys: string[], shown: Omit<Place, 'cards' | 'lists'>) {
  const cards = cardsInView()
  for (const [key, { lists }] of places) if (lists !== latest.lists) places.delete(key)
  for (const key of keys) places.set(key, { ...shown, cards, lists: latest.lists })
}

/** The stored place, unless the lists have been replaced since. */
export function placeOf(key: string): Place | undefined {
  const place = places.get(key)
  return place?.lists === latest.lists ? place : undefined
}
