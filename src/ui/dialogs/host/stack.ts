import { onBeforeUnmount, ref, type Ref } from 'vue'
import { inTurn } from '@/platform/inTurn'
import { pauseInTyping } from './typing'

/** The top one last. */
const stack: { isOpen: Ref<boolean>; dismiss: () => void }[] = []

/** While this component is open, going back dismisses it first. */
export function dismissByBack(isOpen: Ref<boolean>, dismiss: () => void) {
  const entry = { isOpen, dismiss }
  stack.push(entry)
  onBeforeUnmount(() => void stack.splice(stack.indexOf(entry), 1))
}

/** Dismisses the top dialog, as Escape does. Returns whether there is one. */
export function dismissTop(): boolean {
  const top = [...stack].reverse().find(({ isOpen }) => isOpen.value)
  top?.dismiss()
  return !!top
}

/**
 * A dialog takes the keyboard, so it waits while the user is writing. It also hides everything else from screen readers
 * when it appears: two at the same moment would hide each other.
 */
const appear = inTurn(async (isOpen: Ref<boolean>) => {
  await pauseInTyping()
  isOpen.value = true
  await new Promise(resolve => setTimeout(resolve))
})

/** Puts a dialog above the others. Returns whether it is open. */
export function useStack(dismiss: () => void) {
  const isOpen = ref(false)
  void appear(isOpen)
  dismissByBack(isOpen, dismiss)
  return isOpen
}
