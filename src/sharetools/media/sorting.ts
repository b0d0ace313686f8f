import { useEventListener } from '@vueuse/core'
import { nextTick, type Ref } from 'vue'
import { moveMedium } from './attach'
import type { Post } from './Medium'

/** In pixels. A shorter move counts as a tap. */
const SLIP = 8

/** Sorts the pictures of a post by dragging them, or with the arrow keys. */
export function useSorting(post: Post, list: Readonly<Ref<HTMLElement | null>>) {
  let held: { id: string; x: number; y: number; isMoving: boolean } | undefined
  const indexOf = (id: string | undefined) => post.media.findIndex(medium => medium.id === id)

  function startMoving(id: string, { button, clientX: x, clientY: y }: PointerEvent) {
    held = button === 0 ? { id, x, y, isMoving: false } : undefined
  }

  useEventListener(window, 'pointermove', ({ buttons, clientX: x, clientY: y }) => {
    if (!held || !buttons) return
    held.isMoving ||= Math.hypot(x - held.x, y - held.y) > SLIP
    const under = document.elementFromPoint(x, y)?.closest<HTMLElement>('[data-medium]')
    if (held.isMoving && under && list.value?.contains(under)) moveMedium(post, held.id, indexOf(under.dataset.medium))
  })

  // The click that follows a drag still has to know about it.
  useEventListener(window, ['pointerup', 'pointercancel'], () => setTimeout(() => (held = undefined)))

  async function moveByKey(id: string, event: KeyboardEvent) {
    const step = { ArrowLeft: -1, ArrowRight: 1 }[event.key]
    if (!step) return
    event.preventDefault()
    const picture = event.target as HTMLElement
    moveMedium(post, id, indexOf(id) + step)
    await nextTick()
    picture.focus()
  }

  return { startMoving, moveByKey, isMoving: () => !!held?.isMoving }
}
