import { shallowRef, type Component } from 'vue'

export interface SnackBarOptions {
  message: string
  icon?: Component
  buttonName?: string
  /** What the button does; without it, the button lowers the bar. */
  buttonFunction?: () => void
  /** It can wait: dialogs lie above it, and it has a cross, which does this. */
  dismissed?: () => void
  /** Milliseconds after which the bar lowers by itself; without them it stays. */
  time?: number
}

/** What the bar at the foot of the window says while it is raised. */
export const raised = shallowRef<SnackBarOptions>()

let lowering: ReturnType<typeof setTimeout> | undefined

/** Raises the bar. The promise settles when its time is over, and never when it is lowered before. */
export function show(options: SnackBarOptions): Promise<void> {
  clearTimeout(lowering)
  raised.value = options
  return new Promise(resolve => {
    if (!options.time) return
    lowering = setTimeout(() => {
      raised.value = undefined
      resolve()
    }, options.time)
  })
}

export function hide() {
  clearTimeout(lowering)
  raised.value = undefined
}
