import { useEventListener } from '@vueuse/core'
import { watch, type Ref } from 'vue'

/** What an entry of the browser's history knows: its slide, and those before it. */
interface Entry {
  slide?: string
  behind?: string[]
}

const LONGEST_WAY = 500

const entry = () => (window.history.state ?? {}) as Entry
const noted = (change: Entry) => ({ ...entry(), ...change })

/** The slide at which the page was left, when it has been loaded anew or returned to. */
export const slideBeforeStart = () => entry().slide

/**
 * Makes every slide an entry of the browser's history, so that "back" leads to the one before. The answer takes these
 * entries back: nobody should come upon them from the page that follows.
 */
export function useSlideHistory<Slide extends string>(current: Ref<Slide | undefined>) {
  let leaving = false

  watch(current, (slide, former) => {
    const { slide: remembered, behind = [] } = entry()
    if (!former) window.history.replaceState(noted({ slide }), '')
    else if (slide === remembered) return
    else if (slide === behind.at(-1)) window.history.back()
    else window.history.pushState(noted({ slide, behind: [...behind, former] }), '')
  })
  useEventListener('popstate', () => {
    const { slide } = entry()
    if (slide && !leaving) current.value = slide as Slide
  })

  return async function leaveSlides() {
    const { behind = [] } = entry()
    if (!behind.length) return
    leaving = true
    await new Promise(resolve => {
      window.addEventListener('popstate', resolve, { once: true })
      // A browser that has dropped the entries stays where it is.
      setTimeout(resolve, LONGEST_WAY)
      window.history.go(-behind.length)
    })
  }
}
