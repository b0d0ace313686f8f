import type { ObjectDirective } from 'vue'

const MARGIN = 20
const CHECK_EVERY = 1000
const CHECKS = 10

/** 0 when the page in the frame is another site's, which can't be read. */
function pageHeight(frame: HTMLIFrameElement) {
  try {
    return (frame.contentDocument?.body?.scrollHeight ?? -MARGIN) + MARGIN
  } catch {
    return 0
  }
}

/**
 * `v-fit-frame="loaded"`: makes a frame as high as its page, also when pictures in it load later. `loaded` is called
 * after each load, also when the page couldn't be measured.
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
