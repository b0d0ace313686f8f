import { useEventListener, useMutationObserver } from '@vueuse/core'
import type { Ref } from 'vue'
import { hasJustPressed } from '../press'

/** How soon, in ms, a press comes that was meant for what stood there before. */
const SOON = 500

const isRow = (node: Node) => node instanceof Element && node.matches('li, article')

/** Whether rows have come or gone above others. */
function movesRows({ addedNodes, nextSibling, removedNodes }: MutationRecord): boolean {
  let next = nextSibling
  while (next && !isRow(next)) next = next.nextSibling
  return !!next && [...addedNodes, ...removedNodes].some(isRow)
}

/** When the rows of a list move by themselves just as the user presses one, that press does nothing. */
export function ignoreMisses(list: Ref<HTMLElement | null>) {
  let movedAt = -Infinity
  const note = (changes: MutationRecord[]) => {
    if (!hasJustPressed() && changes.some(movesRows)) movedAt = performance.now()
  }
  useMutationObserver(list, note, { childList: true, subtree: true })

  // With a mouse, the user has aimed again. A finger is only there when it presses.
  const aim = ({ pointerType }: PointerEvent) => pointerType !== 'touch' && (movedAt = -Infinity)
  useEventListener(list, 'pointermove', aim, { passive: true })

  function guard(event: MouseEvent) {
    const isByKey = !event.detail
    if (isByKey || performance.now() - movedAt > SOON) return
    event.preventDefault()
    event.stopPropagation()
  }
  useEventListener(list, 'click', guard, { capture: true })
}
