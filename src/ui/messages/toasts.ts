import { shallowReactive, toRaw } from 'vue'
import { currentAccountName } from '@/session/UserData'

interface ToastOptions {
  /** `thanks` is small and has no close button. */
  kind?: 'success' | 'info' | 'thanks'
  title?: string
  /** For example to the next step, or to undo. */
  link?: { text: string; follow(): unknown }
  /** In milliseconds. By default four seconds. */
  life?: number
  /** The control under which the toast stands. By default it is in the corner of the window. */
  positionElement?: HTMLElement
  /** A newer toast about the same article replaces this one. */
  article?: object
}

export interface Toast extends ToastOptions {
  id: number
  message: string
  close(): void
  /** Keeps the toast while the pointer or the focus is on it. */
  hold(): void
  release(): void
}

export const toasts: Toast[] = shallowReactive([])

const TOAST_LIFE = 4000
let lastId = 0

/** Tells for a moment what the application has just done. */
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
      const index = toasts.indexOf(toast)
      if (index >= 0) toasts.splice(index, 1)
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

/** For a switch of accounts: the toasts name the account in which something was done, and can't undo it any more. */
export function nameAccount() {
  const name = currentAccountName()
  for (const { close, kind, message, title } of [...toasts]) {
    close()
    if (kind !== 'thanks') showToast(message, { kind, title: title ? `${name} · ${title}` : name })
  }
}
