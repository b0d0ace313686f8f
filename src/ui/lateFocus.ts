/** How often the user has pressed or typed something. */
let acts = 0
/** An answer to a question on the way doesn't count. */
export const isAnswer = ({ target }: Event) => target instanceof Element && !!target.closest('[role="alertdialog"]')
const count = (event: Event) => isAnswer(event) || acts++
for (const act of ['pointerdown', 'click', 'keydown', 'input']) window.addEventListener(act, count, true)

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
  const before = acts
  return (element?: Focusable | null, options?: FocusOptions) => {
    if (acts === before) element?.focus(options)
  }
}

export type LateFocus = ReturnType<typeof lateFocus>
