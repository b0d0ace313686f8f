import { shallowRef, type Component } from 'vue'

export interface SnackBarOptions {
  message: string
  icon?: Component
  buttonName?: string
  /** By default the button hides the bar. */
  buttonFunction?: () => void
  /** Gives the bar a close button, which calls this, and puts it below dialogs. */
  dismissed?: () => void
  /** After how many milliseconds the bar hides by itself. Without it, it stays. */
  time?: number
}

export const shownBar = shallowRef<SnackBarOptions>()

let hiding: ReturnType<typeof setTimeout> | undefined

/** Shows a bar at the foot of the window. The promise settles only when the bar's time is over. */
export function show(bar: SnackBarOptions): Promise<void> {
  clearTimeout(hiding)
  shownBar.value = bar
  return new Promise(resolve => {
    if (!bar.time) return
    hiding = setTimeout(() => {
      shownBar.value = undefined
      resolve()
    }, bar.time)
  })
}

/** Hides the bar; given one, only if it is still that one. */
export function hide(bar = shownBar.value) {
  if (bar !== shownBar.value) return
  clearTimeout(hiding)
  shownBar.value = undefined
}
