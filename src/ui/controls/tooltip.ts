import type { ObjectDirective } from 'vue'
import { isSecondPress } from '../press'

const HOVER_DELAY = 500
const LEAVE_DELAY = 100
const GAP = 6

const texts = new WeakMap<HTMLElement, string>()
let bubble: HTMLElement | undefined
let shownFor: HTMLElement | undefined
let timer: ReturnType<typeof setTimeout> | undefined

/** One bubble for the whole page. Screen readers get its text from the control. */
function makeBubble() {
  const made = document.createElement('div')
  made.className = 'tooltip'
  made.ariaHidden = 'true'
  made.addEventListener('pointerenter', () => clearTimeout(timer))
  made.addEventListener('pointerleave', leave)
  return made
}

function show(control: HTMLElement) {
  clearTimeout(timer)
  const text = texts.get(control)
  if (!text || !control.isConnected) return
  shownFor = control
  bubble ??= makeBubble()
  bubble.textContent = text
  document.body.append(bubble)

  const at = control.getBoundingClientRect()
  const { offsetWidth: width, offsetHeight: height } = bubble
  const above = at.top - height - GAP
  const left = at.left + (at.width - width) / 2
  bubble.style.top = `${above < GAP ? at.bottom + GAP : above}px`
  bubble.style.left = `${Math.max(GAP, Math.min(left, window.innerWidth - width - GAP))}px`

  window.addEventListener('scroll', hide, { capture: true, once: true })
  window.addEventListener('keydown', hideOnEscape, true)
}

function hide() {
  clearTimeout(timer)
  shownFor = undefined
  bubble?.remove()
  window.removeEventListener('scroll', hide, true)
  window.removeEventListener('keydown', hideOnEscape, true)
}

const hideOnEscape = (event: KeyboardEvent) => event.key === 'Escape' && hide()

function leave() {
  clearTimeout(timer)
  timer = setTimeout(hide, LEAVE_DELAY)
}

function enter(event: PointerEvent) {
  // After a press, the page may have put something else under the pointer.
  if (event.pointerType === 'touch' || isSecondPress(event)) return
  clearTimeout(timer)
  timer = setTimeout(show, shownFor ? 0 : HOVER_DELAY, event.currentTarget as HTMLElement)
}

function focus(event: FocusEvent) {
  const control = event.currentTarget as HTMLElement
  if (control.matches(':focus-visible')) show(control)
}

function describe(control: HTMLElement, text: string) {
  // A control that shows only an icon is named by its tooltip, unless it has a name of its own.
  const isNamed = control.textContent?.trim() || (control.ariaLabel && control.ariaLabel !== texts.get(control))
  control.setAttribute(isNamed ? 'aria-description' : 'aria-label', text)
  texts.set(control, text)
  if (shownFor === control && bubble) bubble.textContent = text
}

/** `v-tooltip="text"`: shows the text on hover or focus, and names a control that has no other name. */
export const vTooltip: ObjectDirective<HTMLElement, string> = {
  mounted(control, { value }) {
    describe(control, value)
    control.addEventListener('pointerenter', enter)
    control.addEventListener('pointerleave', leave)
    control.addEventListener('focus', focus)
    control.addEventListener('blur', hide)
    control.addEventListener('click', hide)
  },
  updated(control, { value, oldValue }) {
    if (value !== oldValue) describe(control, value)
  },
  beforeUnmount(control) {
    if (shownFor === control) hide()
  },
}
