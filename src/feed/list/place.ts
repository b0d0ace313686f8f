import type { Sort } from '@/articles/content/Articles'
import { epoch } from '@/articles/content/lists/state'
import type { TermImprovementCard } from '@/session/AppSettings'

/** Where somebody was in the feed when they left it. */
export interface Place {
  /** How much was drawn, and in which order. */
  totalToShow: number
  sectionsToShow: number
  sort: Sort
  /** The suggestion of interest terms that stands among the cards. */
  terms?: TermImprovementCard
  /** The cards in view, and how far below the window's edge each of them began. */
  cards: { name: string; top: number }[]
  /** The lists that it belongs to. */
  lists: number
}

const places = new Map<string, Place>()

const HEADER = 64
const topOf = (card: Element) => card.getBoundingClientRect().top

/** Remembers a place for the visit, and as the last one of its view. */
export function keepPlace(keys: string[], shown: Omit<Place, 'cards' | 'lists'>) {
  const cards = [...document.querySelectorAll('#menuContent article')]
    .filter(card => card.getBoundingClientRect().bottom > HEADER && topOf(card) < window.innerHeight)
    .map(card => ({ name: card.getAttribute('aria-labelledby')!, top: topOf(card) }))
  for (const [key, { lists }] of places) if (lists !== epoch.lists) places.delete(key)
  for (const key of keys) places.set(key, { ...shown, cards, lists: epoch.lists })
}

/** The place to come back to, while the lists that it belongs to are held. */
export function placeOf(key: string): Place | undefined {
  const place = places.get(key)
  return place?.lists === epoch.lists ? place : undefined
}

const nextFrame = () => new Promise(requestAnimationFrame)
const MOST_FRAMES = 12

const find = (name: string) => document.querySelector(`[aria-labelledby="${CSS.escape(name)}"]`)

/**
 * Brings the first of the cards that is still there to where it was. Those above it get their true heights only when
 * they come into view.
 */
export async function scrollBackTo({ cards }: Place) {
  for (let frame = 0, still = 0; still < 2 && frame < MOST_FRAMES; frame++) {
    await nextFrame()
    const card = cards.find(({ name }) => find(name))
    if (!card) return
    const off = Math.round(topOf(find(card.name)!) - card.top)
    still = off ? 0 : still + 1
    if (off) window.scrollBy({ top: off, behavior: 'instant' })
  }
}
