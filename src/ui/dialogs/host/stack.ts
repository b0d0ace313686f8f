import { onBeforeUnmount, ref, type Ref } from 'vue'
import { inTurn } from '@/platform/inTurn'

/** How each open dialog is dismissed, the top one last. */
const stack: (() => void)[] = []

/** While this component is on the page, going back dismisses it first. */
export function dismissByBack(dismiss: () => void) {
  stack.push(dismiss)
  onBeforeUnmount(() => void stack.splice(stack.indexOf(dismiss), 1))
}

/** Dismisses the top dialog, as Escape does. Returns whether there is one. */
export function dismissTop(): boolean {
  const dismiss = stack.at(-1)
  dismiss?.()
  return !!dismiss
}

/** A dialog hides everything else from screen readers when it appears: two at the same moment would hide each other. */
const appear = inTurn((isOpen: Ref<boolean>) => {
  isOpen.value = true
  return new Promise<void>(resolve => setTimeout(resolve))
})

/** Puts a dialog above the others. Returns whether it is open. */
export function useStack(dismiss: () => void) {
  const isOpen = ref(false)
  void appear(isOpen)
  dismissByBack(dismiss)
  return isOpen
}
