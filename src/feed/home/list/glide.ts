import { nextTick, watch, type ShallowRef } from 'vue'

const DURATION = 150
const still = window.matchMedia?.('(prefers-reduced-motion: reduce)')

/** When an entry leaves a list, those in view glide to their new places. */
export function glide(list: Readonly<ShallowRef<HTMLElement | null>>, entries: () => readonly object[]) {
  watch(entries, async (now, before) => {
    if (!list.value || still?.matches || now.length > before.length || !leaves(now, before)) return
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

function leaves(now: readonly object[], before: readonly object[]) {
  const left = new Set(now)
  const gone = before.filter(entry => !left.has(entry)).length
  // A new list takes the place of the old one at once.
  return gone > 0 && gone < before.length / 2
}
