import { useEventListener } from '@vueuse/core'

/** A phone's keyboard covers a part of the window. This keeps dialogs in the other part. */
export function followKeyboard() {
  const visible = window.visualViewport
  useEventListener(visible, ['resize', 'scroll'], () => {
    // When the user has zoomed in, the visible part is smaller without a keyboard.
    if (!visible || visible.scale > 1) return
    const { style } = document.documentElement
    style.setProperty('--covered-top', `${visible.offsetTop}px`)
    style.setProperty('--covered-bottom', `${window.innerHeight - visible.offsetTop - visible.height}px`)
  })
}
