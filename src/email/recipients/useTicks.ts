/*
 * Keeps a selection as a map from id to entry, so an id counts once however often it is added, and
 * the latest entry for it wins.
 */
import { computed, shallowRef } from 'vue'

/** The ticked entries of a list. They are kept whole, because a search may hide them. */
export function useTicks<T extends { id: number }>(before: readonly T[] = []) {
  const ticked = shallowRef(new Map<number, T>())
  const all = computed(() => [...ticked.value.values()])
  const has = ({ id }: T) => ticked.value.has(id)
  const isChanged = () => ticked.value.size !== before.length || !before.every(has)

  function change(act: (copy: Map<number, T>) => unknown) {
    // A shallow ref notifies its readers only when its value is replaced, not when the map inside
    // changes.
    const copy = new Map(ticked.value)
    act(copy)
    ticked.value = copy
  }
  // `delete` answers false when the id wasn't ticked, and only then is the item added.
  const toggle = (item: T) => change(copy => copy.delete(item.id) || copy.set(item.id, item))
  const add = (items: readonly T[]) => change(copy => items.forEach(item => copy.set(item.id, item)))
  const remove = (items: readonly T[]) => change(copy => items.forEach(({ id }) => copy.delete(id)))
  const replace = (items: readonly T[]) => void (ticked.value = new Map(items.map(item => [item.id, item])))
  const clear = () => replace([])
  replace(before)

  return { all, has, isChanged, toggle, add, remove, replace, clear }
}

export type Ticks<T extends { id: number }> = ReturnType<typeof useTicks<T>>
