import { computed, shallowReactive, type Component } from 'vue'
import type { SafeMarkup } from '@/platform/markup'

export type PopupText = string | SafeMarkup

/** A tap answers the popup with `value`. */
export interface PopupButton<T = unknown> {
  text: string
  type?: 'button-primary' | 'button-default' | 'button-danger' | 'button-light' | 'button-link' | 'modal-close-button'
  ariaLabel?: string
  /** It deletes something, so it never gets the first focus, where a quick Enter would press it. */
  takesAway?: boolean
  value?: T
  /** Runs on a tap and gives the answer instead of `value`. `keepOpen` leaves the popup open. */
  onTap?: () => T | typeof keepOpen | void
}

export const keepOpen = Symbol('keep the popup open')

/** What closes a dialog beside its buttons: Escape, Escape and a tap outside it, or nothing. */
export type Dismissal = 'escape' | 'tap' | 'never'

export interface PopupOptions<T = unknown> {
  title?: PopupText
  /** The address of a picture above the title. */
  icon?: string
  /** A component may emit `close` with the answer. */
  body?: PopupText | Component
  props?: Record<string, unknown>
  /** What the elements of the title's or body's markup do, by their `data-action`. */
  actions?: Record<string, () => void>
  buttons: PopupButton<T>[]
  size?: 'normal' | 'wide'
  /** By default "escape", or "never" without buttons. */
  dismissal?: Dismissal
  /** Stays when the route changes. A question closes with its screen. */
  outlivesRoute?: boolean
  /** Appears at once, above other popups. */
  urgent?: boolean
}

export interface Popup<T = unknown> extends PopupOptions<T> {
  id: number
  dismissal: Dismissal
  /** The popup above which this one appears. Without one, it waits until the others are closed. */
  over?: Popup
  /** One of its buttons has been tapped: new popups appear above it. */
  acting: boolean
  tap(button: PopupButton<T>): void
  /** Without an answer it counts as dismissed. */
  close(answer?: T): void
}

/** All popups, shown and waiting, the oldest first. */
export const popups: Popup[] = shallowReactive([])

/** The topmost last. */
export const shownPopups = computed(() => {
  const shown: Popup[] = []
  const next = () => popups.find(({ over }) => over === shown.at(-1))
  for (let popup = next(); popup; popup = next()) shown.push(popup)
  return shown
})

let lastId = 0

/** `answer` settles with the answer of the tapped button, or with nothing when the user dismisses the popup. */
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
      const index = popups.indexOf(popup as Popup)
      if (index >= 0) popups.splice(index, 1)
      settle(given)
    },
  }
  popups.push(popup as Popup)
  return { answer, close: popup.close }
}

/** For a screen that is being left: dismisses its questions, also those that still wait. */
export const closeConfirmations = () => popups.filter(({ outlivesRoute }) => !outlivesRoute).forEach(p => p.close())

export const closeAllErrorModals = () => popups.filter(({ urgent }) => urgent).forEach(popup => popup.close())
