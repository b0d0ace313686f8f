import { nextTick } from 'vue'
import type { Share } from '@/articles/types/Share'

/** Brings the card of a share into view, once it is drawn. */
export async function scrollToShare({ auid }: Share) {
  await nextTick()
  document.getElementById(`title_${auid}`)?.closest('article')?.scrollIntoView({ block: 'center' })
}
