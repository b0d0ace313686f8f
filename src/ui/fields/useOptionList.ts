import { computed, nextTick, ref, useId } from 'vue'

/** Which of the options below a text field the arrow keys have chosen; -1 is the text itself. */
export function useOptionList(count: () => number) {
  const id = useId()
  const current = ref(-1)

  async function move(step: number) {
    const places = count() + 1
    current.value = ((current.value + 1 + step + places) % places) - 1
    await nextTick()
    document.getElementById(`${id}-${current.value}`)?.scrollIntoView({ block: 'nearest' })
  }

  /** The id of the chosen one, for `aria-activedescendant`. */
  const active = computed(() => (current.value < 0 ? undefined : `${id}-${current.value}`))

  return { id, current, active, move }
}
