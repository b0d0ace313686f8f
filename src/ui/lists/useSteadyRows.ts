import { computed, ref, watch } from 'vue'
import { hasJustPressed } from '../press'

/** How soon, in ms, a press comes that was meant for what stood there before the rows moved. */
const SOON = 500

/**
 * For rows that change their order by themselves, and of which a press opens or changes one. They keep their places while
 * the pointer is over the list, or a row has the keyboard's focus. A finger gives no such warning, and new rows move the
 * others: right after that, a press does nothing. The element around the rows needs `v-on="inUse"`.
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

  let movedAt = -Infinity
  watch(
    () => steady.value.map(keyOf),
    (now, former) => {
      const hasMoved = former.some((key, place) => key !== now[place])
      if (hasMoved && !hasJustPressed()) movedAt = performance.now()
    },
    { flush: 'post' },
  )

  const inUse = {
    pointerenter: ({ pointerType }: PointerEvent) => (isUnderPointer.value = pointerType !== 'touch'),
    pointerleave: () => (isUnderPointer.value = false),
    focusin: ({ target }: FocusEvent) => (hasFocus.value = (target as Element).matches('li :focus-visible')),
    focusout: () => (hasFocus.value = false),
    clickCapture(event: MouseEvent) {
      const isByKey = !event.detail
      if (!isByKey && performance.now() - movedAt < SOON && (event.target as Element).closest('li'))
        event.stopPropagation()
    },
  }
  return { rows: steady, inUse }
}
