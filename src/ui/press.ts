import type { ObjectDirective } from 'vue'

/** How soon the second press of a double tap follows, in ms, and how near, in pixels. */
const SOON = 500
const NEAR = 24

interface Press {
  at: number
  x: number
  y: number
  control: Element | null | undefined
}

let last: Press | undefined
/** The event with which the current press began: a slow press ends much later. */
let start: PointerEvent | undefined
let appeared = -Infinity

/** Buttons and forms that start something: there a double click counts as one press. */
const starters = new WeakSet<Element>()

function startsSomething(control: Element | null | undefined): boolean {
  if (!control) return false
  const form = control instanceof HTMLButtonElement && control.type === 'submit' && control.form
  return starters.has(control) || (!!form && starters.has(form))
}

/** Called when a dialog is asked for, opens or closes: the second press of a double click doesn't ask again. */
export const ignoreSecondPress = () => void (appeared = performance.now())

function controlAt(event: Event): Element | null | undefined {
  const { target } = event
  if (!(target instanceof Element)) return undefined
  return target.closest('label')?.control ?? target.closest('a, button, input, select, textarea, summary, [role]')
}

/** Browsers count the presses of a mouse, not those of a finger. */
const isSecond = ({ clientX, clientY, detail }: MouseEvent, { at, x, y }: Press) =>
  (detail > 1 || (detail === 1 && start?.pointerType === 'touch' && start.timeStamp - at < SOON)) &&
  Math.hypot(clientX - x, clientY - y) < NEAR

/** The second press of a double click must not hit what has come under the pointer since the first. */
function guard(event: MouseEvent) {
  const control = controlAt(event)
  const first = last && isSecond(event, last) ? last : undefined
  const isMeant = !first || (control === first.control && appeared < first.at && !startsSomething(control))
  if (!isMeant) {
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  if (event.type === 'click' && event.detail)
    last = { at: event.timeStamp, x: event.clientX, y: event.clientY, control: first ? first.control : control }
}

window.addEventListener('pointerdown', event => (start = event), true)
window.addEventListener('mousedown', guard, true)
window.addEventListener('click', guard, true)

type Act = (event: Event) => unknown

const acts = new WeakMap<Element, Act>()

/**
 * `v-press="save"`: a button, or a form, that starts something. It starts once: a double click counts as one press, and
 * while what it started is still running, pressing again does nothing.
 */
export const vPress: ObjectDirective<HTMLElement, Act> = {
  created(element, { instance, value }) {
    acts.set(element, value)
    starters.add(element)
    let isRunning = false

    async function start(event: Event) {
      event.preventDefault()
      if (isRunning) return
      isRunning = true
      try {
        await acts.get(element)!(event)
      } catch (error) {
        const { errorHandler } = instance!.$.appContext.config
        if (!errorHandler) throw error
        errorHandler(error, instance, 'v-press')
      } finally {
        isRunning = false
      }
    }
    element.addEventListener(element instanceof HTMLFormElement ? 'submit' : 'click', start)
    // A key that is held down presses once. In a text of several lines it adds lines.
    element.addEventListener('keydown', event => {
      const isWriting = (event.target as Element).matches('textarea, [contenteditable=true]')
      if (event.repeat && event.key === 'Enter' && !isWriting) event.preventDefault()
    })
  },
  beforeUpdate: (element, { value }) => void acts.set(element, value),
}
