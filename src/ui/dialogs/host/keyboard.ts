import { useEventListener } from '@vueuse/core'

/** A phone's keyboard lies over the page, which keeps its height: dialogs stay in the part that can still be seen. */
export function followKeyboard() {
  const seen = window.visualViewport
  useEventListener(seen, ['resize', 'scroll'], () => {
    // Who has enlarged a part of the page sees less of it, too.
    if (!seen || seen.scale > 1) return
    const { style } = document.documentElement
    style.setProperty('--covered-top', `${seen.offsetTop}px`)
    style.setProperty('--covered-bottom', `${window.innerHeight - seen.offsetTop - seen.height}px`)
  })
}
