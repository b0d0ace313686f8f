import { useEventListener } from '@vueuse/core'

/** A keyboard takes at least this much of the window, in pixels. The browser's address bar, which comes and goes, takes less. */
const LOWEST_KEYBOARD = 100

/** A phone's keyboard covers a part of the window. This keeps dialogs in the other part, and what has the focus in view. */
export function followKeyboard() {
  const visible = window.visualViewport
  if (!visible) return
  const { style } = document.documentElement
  let height = visible.height * visible.scale

  useEventListener(visible, ['resize', 'scroll'], () => {
    const before = height
    // While the user has zoomed in, a smaller part is visible, but no more is covered.
    height = visible.height * visible.scale
    const top = visible.scale > 1 ? 0 : visible.offsetTop
    style.setProperty('--covered-top', `${top}px`)
    style.setProperty('--covered-bottom', `${Math.max(0, window.innerHeight - top - height)}px`)
    if (height < before - LOWEST_KEYBOARD) document.activeElement?.scrollIntoView({ block: 'nearest' })
  })
}
