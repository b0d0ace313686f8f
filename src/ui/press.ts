import type { ObjectDirective } from 'vue'
import { asAct } from '@/session/acts'

/** How soon the second press of a double tap follows, in ms, and how near, in pixels. */
const SOON = 500
const NEAR = 24

interface Press {
  /** When the first press of a double click came, or the key was pressed that is held down since. */
  began: number
  control: Element | null | undefined
}

/** The last press that wasn't ignored. */
let click: (Press & { at: number; x: number; y: number }) | undefined
let key: Press | undefined
let isKeyHeld = false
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

/** Called when a dialog or menu is asked for, opens or closes: the second press of a double click doesn't ask again. */
export const ignoreSecondPress = () => void (appeared = performance.now())

function controlAt(event: Event): Element | null | undefined {
  const { target } = event
  if (!(target instanceof Element)) return undefined
  return target.closest('label')?.control ?? target.closest('a, button, input, select, textarea, summary, [role]')
}

const isNearClick = ({ clientX, clientY }: MouseEvent) =>
  !!click && Math.hypot(clientX - click.x, clientY - click.y) < NEAR

/** Also for what reacts to `pointerdown`, as a menu does when the user presses beside it. */
export function isSecondPress(start: MouseEvent): boolean {
  const pause = start.timeStamp - (click?.at ?? 0)
  return isNearClick(start) && pause >= 0 && pause < SOON
}

/**
 * The press that this one repeats. Keys have no `detail`. Browsers count the presses of a mouse, not of a finger, and as
 * long as the user goes on pressing: after the second, only the time tells.
 */
function firstPress(event: MouseEvent): Press | undefined {
  if (!event.detail) return isKeyHeld ? key : undefined
  if (event.detail === 2) return isNearClick(event) ? click : undefined
  const mayRepeat = event.detail > 2 || start?.pointerType === 'touch'
  return mayRepeat && isSecondPress(start ?? event) ? click : undefined
}

/** The second press of a double click, or a key held down, must not hit what has appeared since the first. */
function guard(event: MouseEvent) {
  const control = controlAt(event)
  const first = firstPress(event)
  const isMeant = !first || (control === first.control && appeared < first.began && !startsSomething(control))
  if (!isMeant) {
    event.preventDefault()
    event.stopImmediatePropagation()
    return
  }
  if (event.type !== 'click' || !event.detail) return
  const { timeStamp: at, clientX: x, clientY: y } = event
  click = { began: first?.began ?? at, control: first ? first.control : control, at, x, y }
}

/** Then what appears or moves now may follow from that press. */
export const hasJustPressed = () =>
  performance.now() - Math.max(start?.timeStamp ?? 0, click?.at ?? 0, key?.began ?? 0) < SOON

function watchKey(event: KeyboardEvent) {
  isKeyHeld = event.repeat && event.key === 'Enter'
  if (!event.repeat) key = { began: event.timeStamp, control: controlAt(event) }
}

window.addEventListener('pointerdown', event => (start = event), true)
window.addEventListener('mousedown', guard, true)
window.addEventListener('click', guard, true)
window.addEventListener('keydown', watchKey, true)
window.addEventListener('keyup', () => (isKeyHeld = false), true)

type Act = (event: Event) => unknown

const acts = new WeakMap<Element, Act>()

/**
 * `v-press="save"`: a button, or a form, that starts something. It starts once: a double click or a key held down counts
 * as one press, and while what it started is still running, pressing again does nothing.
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
        await asAct(acts.get(element)!(event))
      } catch (error) {
        const { errorHandler } = instance!.$.appContext.config
        if (!errorHandler) throw error
        errorHandler(error, instance, 'v-press')
      } finally {
        isRunning = false
      }
    }
    element.addEventListener(element instanceof HTMLFormElement ? 'submit' : 'click', start)
  },
  beforeUpdate: (element, { value }) => void acts.set(element, value),
}
