import { onActivated } from 'vue'
import { onBeforeRouteLeave } from 'vue-router'

/** `top` is the distance from the top of the window, in pixels. */
export interface CardInView {
  name: string
  top: number
}

const HEADER = 64
const topOf = (card: Element) => card.getBoundingClientRect().top

export const cardsInView = (): CardInView[] =>
  [...document.querySelectorAll('#menuContent article')]
    .filter(card => card.getBoundingClientRect().bottom > HEADER && topOf(card) < window.innerHeight)
    .map(card => ({ name: card.getAttribute('aria-labelledby')!, top: topOf(card) }))

const nextFrame = () => new Promise(requestAnimationFrame)
const MOST_FRAMES = 12

const find = (name: string) => document.querySelector(`[aria-labelledby="${CSS.escape(name)}"]`)

/**
 * Scrolls the first of these cards that still exists back to its old place. Tries several times, as the cards above get
 * their final heights only when they come into view.
 */
export async function scrollBackTo(cards: CardInView[]) {
  for (let frame = 0, still = 0; still < 2 && frame < MOST_FRAMES; frame++) {
    await nextFrame()
    const card = cards.find(({ name }) => find(name))
    if (!card) return
    const off = Math.round(topOf(find(card.name)!) - card.top)
    still = off ? 0 : still + 1
    if (off) window.scrollBy({ top: off, behavior: 'instant' })
  }
}

/** For a page that is kept while the user is on another one: scrolls back to the same cards. */
export function useKeptPlace() {
  let cards: CardInView[] = []
  onBeforeRouteLeave(() => void (cards = cardsInView()))
  onActivated(() => scrollBackTo(cards))
}
