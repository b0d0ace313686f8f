/** The elements that had the focus when a dialog opened over them, the lowest first. */
const left: HTMLElement[] = []

export function rememberFocus() {
  const focused = document.activeElement
  if (focused instanceof HTMLElement && focused !== document.body) left.push(focused)
}

/**
 * Gives the focus back once a dialog has closed: to where it was in the dialog below, and to the page after the last
 * one. A dialog that has opened meanwhile keeps it.
 */
export function returnFocus() {
  const top = [...document.querySelectorAll('body > .dialog')].at(-1) ?? document.body
  if (top !== document.body && top.contains(document.activeElement)) return
  while (left.length) {
    const element = left.pop()!
    if (top.contains(element)) return element.focus()
  }
}
