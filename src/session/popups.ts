import { computed, shallowReactive, type Component } from 'vue'
import type { SafeMarkup } from '@/platform/markup'

/** A text is shown as it is; markup only when it has been through the sanitiser. */
export type PopupText = string | SafeMarkup

/** One button of an alert or confirmation; the popup answers with its `value`. */
export interface PopupButton<T = unknown> {
  text: string
  type?: 'button-primary' | 'button-default' | 'button-danger' | 'button-light' | 'button-link' | 'modal-close-button'
  ariaLabel?: string
  /** Something is gone after it: it never has the first focus, where a quick Enter would choose it. */
  takesAway?: boolean
  value?: T
  /** Runs on a tap and gives the answer instead of `value`; `keepOpen` leaves the popup where it is. */
  onTap?: () => T | typeof keepOpen | void
}

export const keepOpen = Symbol('keep the popup open')

/** How one leaves a dialog beside its buttons: with Escape, also with a tap beside it, or not at all. */
export type Dismissal = 'escape' | 'tap' | 'never'

export interface PopupOptions<T = unknown> {
  title?: PopupText
  /** The address of a picture above the title. */
  icon?: string
  /** A text, or a component with a form of its own; it may emit `close` with the answer. */
  body?: PopupText | Component
  props?: Record<string, unknown>
  /** What the elements with a `data-action` do that the title or body holds as markup. */
  actions?: Record<string, () => void>
  buttons: PopupButton<T>[]
  size?: 'normal' | 'wide'
  /** "escape", or "never" where there is no button. */
  dismissal?: Dismissal
  /** Stays when the route changes; confirmations go with the screen that asked. */
  outlivesRoute?: boolean
  /** Explains a failure, or can't wait for another reason: appears above whatever is shown. */
  urgent?: boolean
}

export interface Popup<T = unknown> extends PopupOptions<T> {
  id: number
  dismissal: Dismissal
  /** The popup above which this one appears, as its buttons asked for it; without one it waits its turn. */
  over?: Popup
  /** A button of it is at work or has left it open: what is asked for now appears above it. */
  acting: boolean
  tap(button: PopupButton<T>): void
  /** Takes the popup away, waiting or shown; without an answer it counts as dismissed. */
  close(answer?: T): void
}

/** Every popup that is shown or waits, first come first served. */
export const popups: Popup[] = shallowReactive([])

/** The popups on the page, the uppermost last. */
export const shownPopups = computed(() => {
  const shown: Popup[] = []
  const next = () => popups.find(({ over }) => over === shown.at(-1))
  for (let popup = next(); popup; popup = next()) shown.push(popup)
  return shown
})

let lastId = 0

/** Puts a popup in the queue; `answer` settles with the tapped button's answer, or undefined when dismissed. */
export function showPopup<T>(options: PopupOptions<T>): { answer: Promise<T | undefined>; close(answer?: T): void } {
  let settle: (answer: T | undefined) => void
  const answer = new Promise<T | undefined>(resolve => (settle = resolve))
  const popup: Popup<T> = {
    ...options,
    dismissal: options.dismissal ?? (options.buttons.length ? 'escape' : 'never'),
    id: ++lastId,
    over: [...shownPopups.value].reverse().find(({ acting }) => options.urgent || acting),
    acting: false,
    tap({ onTap, value }) {
      popup.acting = true
      const given = onTap ? onTap() : value
      if (given !== keepOpen) popup.close(given as T | undefined)
    },
    close(given) {
      for (const other of popups) if (other.over === popup) other.over = popup.over
      const place = popups.indexOf(popup as Popup)
      if (place >= 0) popups.splice(place, 1)
      settle(given)
    },
  }
  popups.push(popup as Popup)
  return { answer, close: popup.close }
}

/** Dismisses the confirmations, shown or waiting, of a screen that is being left. */
export const closeConfirmations = () => popups.filter(({ outlivesRoute }) => !outlivesRoute).forEach(p => p.close())

export const closeAllErrorModals = () => popups.filter(({ urgent }) => urgent).forEach(popup => popup.close())
