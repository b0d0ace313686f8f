import { nextTick } from 'vue'

/**
 * Call it after removing a focused row: focuses the control that now stands at its place, else the one before, else
 * the text field. `selector` finds the controls.
 */
export async function passFocus(within: ParentNode | null | undefined, selector: string, place = 0) {
  await nextTick()
  if (document.activeElement !== document.body) return
  const controls = within?.querySelectorAll<HTMLElement>(selector) ?? []
  const next = controls[place] ?? controls[place - 1] ?? within?.querySelector('input')
  next?.focus()
}
