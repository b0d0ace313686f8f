import { nextTick } from 'vue'
import type { Share } from '@/articles/types/Share'
import { root } from '@/session/root'
import { returnTo } from '@/ui/place'

/** The share that a link has led to, if these have it. */
export function takeLinkedShare(shares: Share[]): Share | undefined {
  const id = root.artReShareId
  root.artReShareId = ''
  return id ? shares.find(({ sURL }) => sURL === id) : undefined
}

/** Scrolls to the card of a share once it is drawn, and keeps it in place while the cards above get their heights. */
export async function scrollToShare({ auid }: Share) {
  await nextTick()
  const title = `title_${auid}`
  const card = document.getElementById(title)?.closest('article')
  if (!card) return undefined
  card.scrollIntoView({ block: 'center' })
  returnTo({ top: window.scrollY, articles: [{ title, top: card.getBoundingClientRect().top }] })
  return card
}
