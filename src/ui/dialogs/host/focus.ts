/** The control with the focus. */
let current: HTMLElement | undefined
/** The elements that had the focus when a dialog opened above them, the lowest first. */
const remembered: HTMLElement[] = []

export function rememberFocus() {
  const focused = document.activeElement
  if (focused instanceof HTMLElement && focused !== document.body) remembered.push(focused)
}

/**
 * After a dialog has closed, focuses the element that had the focus before, in the dialog below or on the page. A dialog
 * or a page that has opened meanwhile keeps the focus.
 */
export function returnFocus() {
  const top = [...document.querySelectorAll('body > .dialog')].at(-1) ?? document.body
  if (document.activeElement !== document.body && top.contains(document.activeElement)) return
  while (remembered.length) {
    const element = remembered.pop()!
    if (top.contains(element)) return element.focus()
  }
}

/**
 * Keeps the focus from falling to the top of the window: when the focused control disappears, the next one at its place
 * gets the focus, or else the page. The same holds for a control to which a dialog will return the focus.
 */
export function keepFocus() {
  document.addEventListener('focusin', ({ target }) => (current = target as HTMLElement))
  document.addEventListener('focusout', ({ target }) => setTimeout(forget, 0, target))
  new MutationObserver(changes => {
    for (const [index, element] of remembered.entries()) {
      if (!element.isConnected) remembered[index] = successor(element, changes) ?? element
    }
    if (!current || current.isConnected || document.activeElement !== document.body) return
    const gone = current
    current = undefined
    successor(gone, changes)?.focus({ preventScroll: true })
  }).observe(document.body, { childList: true, subtree: true })
}

/** The user has pressed beside all controls, and nothing should have the focus. */
function forget(left: HTMLElement) {
  if (left === current && left.isConnected && document.activeElement === document.body) current = undefined
}

/** Without text fields, which open the keyboard of a phone. */
const CONTROLS = 'a[href], button:enabled, summary, input:is([type="checkbox"], [type="radio"]):enabled'

const controlsIn = (element?: Node | null) =>
  element instanceof Element
    ? [element, ...element.querySelectorAll('*')].filter((inner): inner is HTMLElement => inner.matches(CONTROLS))
    : []
const visibleIn = (element?: Node | null) => controlsIn(element).filter(control => control.getClientRects().length)

/** The change that took this element, or what was around it, off the page. */
function removalOf(gone: Node, changes: MutationRecord[]): MutationRecord | undefined {
  const root = gone.getRootNode()
  const removal = changes.filter(({ removedNodes }) => [...removedNodes].includes(root as ChildNode)).at(-1)
  return !removal || removal.target.isConnected ? removal : removalOf(removal.target, changes)
}

/** What gets the focus in place of an element that has disappeared with these changes. */
function successor(gone: HTMLElement, changes: MutationRecord[]): HTMLElement | undefined {
  const removal = removalOf(gone, changes)
  const parent = removal?.target as HTMLElement | undefined
  const area = parent?.closest<HTMLElement>('main, .dialog')
  // A new page is read from its start. After a text field, what the user still types must not press a button.
  if (!removal || !parent || !area || parent === area || !gone.matches(CONTROLS)) return area ?? undefined

  const before = removal.previousSibling as Element | CharacterData | null
  const isThere = before?.parentNode === parent
  const next = isThere ? before.nextElementSibling : parent.firstElementChild
  const previous = next ? next.previousElementSibling : parent.lastElementChild
  const isAlike = ({ className }: HTMLElement) => className === gone.className
  const index = controlsIn(gone.getRootNode()).filter(isAlike).indexOf(gone)
  // In a list, the same button of the neighbouring row.
  const sameButton = [next, previous].map(row => visibleIn(row).filter(isAlike)[index]).find(Boolean)
  if (sameButton) return sameButton
  for (let around: Element | null = next ?? previous ?? parent; around !== area; around = around!.parentElement) {
    const control = visibleIn(around)[0]
    if (control) return control
  }
  return area
}
