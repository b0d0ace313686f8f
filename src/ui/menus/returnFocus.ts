/** Focuses the button whose menu or panel closes, unless the focus has moved to something else. */
export function returnFocus(closing: Event, button: HTMLElement) {
  closing.preventDefault()
  const focused = document.activeElement
  if (focused === document.body || (closing.target as Element).contains(focused)) button.focus()
}
