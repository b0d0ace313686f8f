import { computed, nextTick, ref, useId } from 'vue'

/** Chooses an option of an `OptionList` by arrow keys. -1 is the text field itself. */
export function useOptionList(count: () => number) {
  const id = useId()
  const current = ref(-1)

  async function move(step: number) {
    const places = count() + 1
    current.value = ((current.value + 1 + step + places) % places) - 1
    await nextTick()
    document.getElementById(`${id}-${current.value}`)?.scrollIntoView({ block: 'nearest' })
  }

  /** The id of the current option, for `aria-activedescendant`. */
  const active = computed(() => (current.value < 0 ? undefined : `${id}-${current.value}`))

  return { id, current, active, move }
}
