import { useResizeObserver } from '@vueuse/core'
import { shallowRef, watch, type ShallowRef } from 'vue'

/** Height of a row of the grid, in pixels. Each card takes as many rows as it needs. */
const ROW = 2
const GAP = 16

/** Closes up the columns of a grid: under each card the next one follows, however high its neighbours are. */
export function usePackedColumns(grid: Readonly<ShallowRef<HTMLElement | null>>, entries: () => readonly unknown[]) {
  const cards = shallowRef<HTMLElement[]>([])

  function fit() {
    // All heights are read before any is changed: otherwise the browser lays out the page for each card.
    const spans = cards.value.map(card => `span ${Math.ceil((card.offsetHeight + GAP) / ROW)}`)
    for (const [index, { style }] of cards.value.entries())
      if (style.gridRowEnd !== spans[index]) style.gridRowEnd = spans[index]!
  }

  function update() {
    cards.value = [...(grid.value?.children ?? [])] as HTMLElement[]
    fit()
  }
  watch([grid, entries], update, { flush: 'post' })
  // A card gets its final height only when it comes near the window.
  useResizeObserver(cards, fit)
}
