import type { ObjectDirective } from 'vue'

const observers = new WeakMap<Element, ResizeObserver>()

function fit(area: HTMLTextAreaElement) {
  area.style.height = 'auto'
  const borders = area.offsetHeight - area.clientHeight
  if (area.scrollHeight) area.style.height = `${area.scrollHeight + borders}px`
}

/** `v-auto-grow`: a text area is always as high as its text. */
export const vAutoGrow: ObjectDirective<HTMLTextAreaElement> = {
  mounted(area) {
    area.style.resize = 'none'
    area.addEventListener('input', () => fit(area))
    // Lines break elsewhere when the width changes, and a hidden area can't be measured before it shows.
    let width = 0
    const observer = new ResizeObserver(() => {
      if (area.clientWidth === width) return
      width = area.clientWidth
      fit(area)
    })
    observer.observe(area)
    observers.set(area, observer)
  },
  updated: fit,
  beforeUnmount: area => observers.get(area)?.disconnect(),
}
