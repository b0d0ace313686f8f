import { nextTick } from 'vue'

/**
 * What had the focus is gone: it passes to what stands in its place among the controls that the selector finds, to the
 * one before it, or to the field.
 */
export async function passFocus(within: ParentNode | null | undefined, selector: string, place = 0) {
  await nextTick()
  if (document.activeElement !== document.body) return
  const controls = within?.querySelectorAll<HTMLElement>(selector) ?? []
  const next = controls[place] ?? controls[place - 1] ?? within?.querySelector('input')
  next?.focus()
}
