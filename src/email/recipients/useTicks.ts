import { computed, reactive } from 'vue'

/** Which entries of lists are ticked. They are kept whole: a search may not show them any more. */
export function useTicks<T extends { id: number }>(before: readonly T[] = []) {
  const ticked = reactive(new Map(before.map(item => [item.id, item]))) as Map<number, T>
  const all = computed(() => [...ticked.values()])

  function toggle(item: T) {
    if (!ticked.delete(item.id)) ticked.set(item.id, item)
  }
  const add = (items: readonly T[]) => items.forEach(item => ticked.set(item.id, item))

  return { all, has: ({ id }: T) => ticked.has(id), toggle, add, clear: () => ticked.clear() }
}

export type Ticks<T extends { id: number }> = ReturnType<typeof useTicks<T>>
