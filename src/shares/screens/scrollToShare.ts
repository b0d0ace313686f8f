import { nextTick } from 'vue'
import { scrollBackTo } from '@/articles/grid/scrollPosition'
import type { Share } from '@/articles/types/Share'

/** Scrolls to the card of a share once it is drawn, and keeps it in place while the cards above get their heights. */
export async function scrollToShare({ auid }: Share) {
  await nextTick()
  const name = `title_${auid}`
  const card = document.getElementById(name)?.closest('article')
  if (!card) return undefined
  card.scrollIntoView({ block: 'center' })
  await scrollBackTo([{ name, top: card.getBoundingClientRect().top }])
  return card
}
