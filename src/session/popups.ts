import { reactive, shallowReactive, type Component } from 'vue'
import type { SafeMarkup } from '@/platform/markup'

/** A text is shown as it is; markup only when it has been through the sanitiser. */
export type PopupText = string | SafeMarkup

/** One button of an alert or confirmation; the popup answers with its `value`. */
export interface PopupButton<T = unknown> {
  text: string
  type?: 'button-primary' | 'button-default' | 'button-light' | 'button-link' | 'modal-close-button'
  ariaLabel?: string
  value?: T
  /** Runs on a tap and gives the answer instead of `value`; `keepOpen` leaves the popup where it is. */
  onTap?: () => T | typeof keepOpen | void
}

export const keepOpen = Symbol('keep the popup open')

export interface PopupOptions<T = unknown> {
  title?: PopupText
  /** A text, or a component with a form of its own. */
  body?: PopupText | Component
  props?: Record<string, unknown>
  buttons: PopupButton<T>[]
  size?: 'normal' | 'large'
  /** Stays when the route changes; confirmations go with the screen that asked. */
  outlivesRoute?: boolean
}

export interface Popup<T = unknown> extends PopupOptions<T> {
  id: number
  /** Takes the popup away, waiting or shown; without an answer it counts as dismissed. */
  close(answer?: T): void
}

/** The popups that wait, the shown one first. The page draws them; whoever asks waits for the promise. */
export const popups: Popup[] = shallowReactive([])

let lastId = 0

/** Puts a popup in the queue; `answer` settles with the tapped button's answer, or undefined when dismissed. */
export function showPopup<T>(options: PopupOptions<T>): { answer: Promise<T | undefined>; close(answer?: T): void } {
  let settle: (answer: T | undefined) => void
  const answer = new Promise<T | undefined>(resolve => (settle = resolve))
  const popup: Popup<T> = {
    ...options,
    id: ++lastId,
    close(given) {
      const place = popups.findIndex(waiting => waiting.id === popup.id)
      if (place >= 0) popups.splice(place, 1)
      settle(given)
    },
  }
  popups.push(popup as Popup)
  return { answer, close: popup.close }
}

/** The loader that covers the page: the brand's view with a message, or a plain spinner. */
export const loader = reactive({ shown: false, brand: false, message: '' })
