import { shallowReactive, toRaw } from 'vue'

export interface ToastOptions {
  /** `thanks` is a word in passing: small, and without a button to close it. */
  kind?: 'success' | 'info' | 'thanks'
  title?: string
  /** Where to go from here, or how to take it back. */
  link?: { text: string; follow(): unknown }
  /** For how many milliseconds it stays, when that isn't as long as usual. */
  life?: number
  /** The control that the toast stands under; without one it is in the corner of the window. */
  positionElement?: HTMLElement
  /** What it is about: a newer toast about the same takes its place. */
  article?: object
}

export interface Toast extends ToastOptions {
  id: number
  message: string
  close(): void
  /** Keeps it while somebody points at it or is inside with the keyboard. */
  hold(): void
  release(): void
}

export const toasts: Toast[] = shallowReactive([])

const TOAST_LIFE = 4000
let lastId = 0

/** Says for a moment what has just been done. */
export function showToast(message: string, options: ToastOptions = {}) {
  const article = toRaw(options.article)
  if (article) toasts.find(shown => shown.article === article)?.close()

  let timer: ReturnType<typeof setTimeout>
  const toast: Toast = {
    ...options,
    article,
    id: ++lastId,
    message,
    close() {
      clearTimeout(timer)
      const place = toasts.indexOf(toast)
      if (place >= 0) toasts.splice(place, 1)
    },
    hold: () => clearTimeout(timer),
    release() {
      clearTimeout(timer)
      timer = setTimeout(toast.close, options.life ?? TOAST_LIFE)
    },
  }
  toasts.push(toast)
  toast.release()
}
