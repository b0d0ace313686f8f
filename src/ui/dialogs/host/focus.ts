/** The elements that had the focus when a dialog opened above them, the lowest first. */
const remembered: HTMLElement[] = []

export function rememberFocus() {
  const focused = document.activeElement
  if (focused instanceof HTMLElement && focused !== document.body) remembered.push(focused)
}

/**
 * After a dialog has closed, focuses the element that had the focus before, in the dialog below or on the page. A dialog
 * that has opened meanwhile keeps the focus.
 */
export function returnFocus() {
  const top = [...document.querySelectorAll('body > .dialog')].at(-1) ?? document.body
  if (top !== document.body && top.contains(document.activeElement)) return
  while (remembered.length) {
    const element = remembered.pop()!
    if (top.contains(element)) return element.focus()
  }
}
