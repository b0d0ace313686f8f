import { onBeforeUnmount, ref } from 'vue'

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

let opening: Promise<void> = Promise.resolve()

/**
 * Puts a dialog above the others. Returns whether it may appear: a dialog hides everything else from screen readers when
 * it appears, so two at the same moment would hide each other. They appear one after the other.
 */
export function useStack(dismiss: () => void) {
  const open = ref(false)
  opening = opening.then(() => {
    open.value = true
    return new Promise(resolve => setTimeout(resolve))
  })

  dismissByBack(dismiss)
  return open
}
