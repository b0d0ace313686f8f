import type { Sort } from '@/articles/content/Articles'
import { latest } from '@/articles/content/lists/state'
import { cardsInView, type CardInView } from '@/articles/grid/place'
import type { TermImprovementCard } from '@/articles/types/TermImprovementCard'

/** Where somebody was in the feed when they left it. */
export interface Place {
  /** How much was drawn, and in which order. */
  totalToShow: number
  sectionsToShow: number
  sort: Sort
  /** The suggestion of interest terms that stands among the cards. */
  terms?: TermImprovementCard
  cards: CardInView[]
  /** The lists that it belongs to. */
  lists: number
}

const places = new Map<string, Place>()

/** Remembers a place for the visit, and as the last one of its view. */
export function keepPlace(keys: string[], shown: Omit<Place, 'cards' | 'lists'>) {
  const cards = cardsInView()
  for (const [key, { lists }] of places) if (lists !== latest.lists) places.delete(key)
  for (const key of keys) places.set(key, { ...shown, cards, lists: latest.lists })
}

/** The place to come back to, while the lists that it belongs to are held. */
export function placeOf(key: string): Place | undefined {
  const place = places.get(key)
  return place?.lists === latest.lists ? place : undefined
}
