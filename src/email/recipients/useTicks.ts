import { computed, shallowRef } from 'vue'

/** Which entries of lists are ticked. They are kept whole: a search may not show them any more. */
export function useTicks<T extends { id: number }>(before: readonly T[] = []) {
  const ticked = shallowRef(new Map<number, T>())
  const all = computed(() => [...ticked.value.values()])

  function change(act: (copy: Map<number, T>) => unknown) {
    const copy = new Map(ticked.value)
    act(copy)
    ticked.value = copy
  }
  const toggle = (item: T) => change(copy => copy.delete(item.id) || copy.set(item.id, item))
  const add = (items: readonly T[]) => change(copy => items.forEach(item => copy.set(item.id, item)))
  const clear = () => change(copy => copy.clear())
  const remove = (items: readonly T[]) => change(copy => items.forEach(({ id }) => copy.delete(id)))
  add(before)
  const has = ({ id }: T) => ticked.value.has(id)

  /** Others are ticked than at first. */
  const isChanged = () => ticked.value.size !== before.length || !before.every(has)

  return { all, has, isChanged, toggle, add, remove, clear }
}

export type Ticks<T extends { id: number }> = ReturnType<typeof useTicks<T>>
