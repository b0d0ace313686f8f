import { noteActs } from '@/session/lateNews'

interface Focusable {
  focus: (options?: FocusOptions) => void
}

/**
 * For a focus that has to wait for an answer of the server. Call this at the press that leads there, or in `setup`; what
 * it returns moves the focus, unless the user has gone on to something else since:
 *
 *     const focus = lateFocus()
 *     await save()
 *     focus(nextButton)
 */
export function lateFocus() {
  const isWaiting = noteActs()
  return (element?: Focusable | null, options?: FocusOptions) => {
    if (isWaiting()) element?.focus(options)
  }
}

export type LateFocus = ReturnType<typeof lateFocus>
