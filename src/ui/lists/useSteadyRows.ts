import { computed, ref } from 'vue'

/**
 * For rows that change their order by themselves: they keep their places while the pointer is over the list, or a row has
 * the keyboard's focus. The element around the rows needs `v-on="inUse"`.
 */
export function useSteadyRows<T>(rows: () => T[], keyOf: (row: T) => string) {
  const isUnderPointer = ref(false)
  const hasFocus = ref(false)

  /** New rows stand first. */
  function inFormerOrder(former: T[]): T[] {
    const places = new Map(former.map((row, place) => [keyOf(row), place]))
    const placeOf = (row: T) => places.get(keyOf(row)) ?? -1
    return [...rows()].sort((a, b) => placeOf(a) - placeOf(b))
  }
  const steady = computed<T[]>(former =>
    former && (isUnderPointer.value || hasFocus.value) ? inFormerOrder(former) : rows(),
  )

  const inUse = {
    pointerenter: ({ pointerType }: PointerEvent) => (isUnderPointer.value = pointerType !== 'touch'),
    pointerleave: () => (isUnderPointer.value = false),
    focusin: ({ target }: FocusEvent) => (hasFocus.value = (target as Element).matches('li :focus-visible')),
    focusout: () => (hasFocus.value = false),
  }
  return { rows: steady, inUse }
}
