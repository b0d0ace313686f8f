import { onBeforeUnmount, ref } from 'vue'

/** How each dialog on the page is dismissed, the uppermost last. */
const stack: (() => void)[] = []

/** Has the way back dismiss something first, while it is on the page. */
export function dismissByBack(dismiss: () => void) {
  stack.push(dismiss)
  onBeforeUnmount(() => void stack.splice(stack.indexOf(dismiss), 1))
}

/** Asks the uppermost dialog to close, as Escape does; says whether there is one. */
export function dismissUppermost(): boolean {
  const dismiss = stack.at(-1)
  dismiss?.()
  return !!dismiss
}

let coming: Promise<void> = Promise.resolve()

/**
 * Puts a dialog above those on the page, and answers whether it may appear. A dialog hides from screen readers whatever
 * is there when it appears: two that are asked for at once come one after the other, or they would hide each other.
 */
export function useStack(dismiss: () => void) {
  const open = ref(false)
  coming = coming.then(() => {
    open.value = true
    return new Promise(resolve => setTimeout(resolve))
  })

  dismissByBack(dismiss)
  return open
}
