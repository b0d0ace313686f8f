import { nextTick, watch, type ShallowRef } from 'vue'

const DURATION = 150
const still = window.matchMedia?.('(prefers-reduced-motion: reduce)')

/**
 * When entries are added, removed or pushed down, those in view glide to their new places. New entries at the end and a
 * completely new list don't cause any motion.
 */
export function useGlide(list: Readonly<ShallowRef<HTMLElement | null>>, entries: () => readonly unknown[]) {
  watch(entries, async (now, before) => {
    if (!list.value || still?.matches || !moves(now, before)) return
    const seen = [...list.value.children]
      .map(entry => ({ entry, from: entry.getBoundingClientRect() }))
      .filter(({ from }) => from.bottom > 0 && from.top < window.innerHeight)
    await nextTick()
    for (const { entry, from } of seen) {
      const to = entry.getBoundingClientRect()
      const [x, y] = [from.left - to.left, from.top - to.top]
      if (entry.isConnected && (x || y))
        entry.animate([{ translate: `${x}px ${y}px` }, { translate: '0 0' }], { duration: DURATION, easing: 'ease' })
    }
  })
}

function moves(now: readonly unknown[], before: readonly unknown[]) {
  if (before.every((entry, index) => entry === now[index])) return false
  const left = new Set(now)
  return before.filter(entry => left.has(entry)).length >= before.length / 2
}
