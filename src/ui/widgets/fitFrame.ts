import type { ObjectDirective } from 'vue'

const MARGIN = 20
const CHECK_EVERY = 1000
const CHECKS = 10

/** The height of a frame's page, or nothing when it isn't ours to read. */
function pageHeight(frame: HTMLIFrameElement) {
  try {
    return (frame.contentDocument?.body?.scrollHeight ?? -MARGIN) + MARGIN
  } catch {
    return 0
  }
}

/**
 * `v-fit-frame="loaded"`: a frame is as high as its page, also when pictures in it come a little later. `loaded` is
 * called after each load, whether the page could be measured or not.
 */
export const vFitFrame: ObjectDirective<HTMLIFrameElement, ((frame: HTMLIFrameElement) => void) | undefined> = {
  mounted(frame, { value: loaded }) {
    let checking: ReturnType<typeof setInterval> | undefined
    frame.addEventListener('load', () => {
      clearInterval(checking)
      const height = pageHeight(frame)
      if (height) frame.style.height = `${height}px`
      loaded?.(frame)

      let checks = 0
      checking = setInterval(() => {
        const now = frame.isConnected ? pageHeight(frame) : 0
        if (now && now !== height) frame.style.height = `${now}px`
        if (!now || now !== height || ++checks === CHECKS) clearInterval(checking)
      }, CHECK_EVERY)
    })
  },
}
