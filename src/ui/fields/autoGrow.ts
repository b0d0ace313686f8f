import type { ObjectDirective } from 'vue'

const ends = new WeakMap<Element, () => void>()

function fit(area: HTMLTextAreaElement) {
  area.style.height = 'auto'
  const borders = area.offsetHeight - area.clientHeight
  if (area.scrollHeight) area.style.height = `${area.scrollHeight + borders}px`
}

/** `v-auto-grow`: keeps a text area as high as its text. */
export const vAutoGrow: ObjectDirective<HTMLTextAreaElement> = {
  mounted(area) {
    const refit = () => fit(area)
    area.style.resize = 'none'
    area.addEventListener('input', refit)
    // The height changes when the font has loaded, when the width changes, and when a hidden area appears.
    document.fonts.addEventListener('loadingdone', refit)
    let width = 0
    const observer = new ResizeObserver(() => {
      if (area.clientWidth === width) return
      width = area.clientWidth
      refit()
    })
    observer.observe(area)
    ends.set(area, () => {
      observer.disconnect()
      document.fonts.removeEventListener('loadingdone', refit)
    })
  },
  updated: fit,
  beforeUnmount: area => ends.get(area)?.(),
}
