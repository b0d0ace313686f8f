import { useEventListener } from '@vueuse/core'
import { watch, type Ref } from 'vue'

interface HistoryState {
  slide?: string
  /** The slides before it. */
  behind?: string[]
}

const BACK_TIMEOUT = 500

const state = () => (window.history.state ?? {}) as HistoryState
const stateWith = (change: HistoryState) => ({ ...state(), ...change })

/** The slide that was open before a reload, or before the user left the page. */
export const slideBeforeStart = () => state().slide

/**
 * Every slide gets an entry in the browser's history, so that "back" leads to the previous slide. The returned function
 * goes back before the first of them, so that the next page doesn't lead back to the slides.
 */
export function useSlideHistory<Slide extends string>(current: Ref<Slide | undefined>) {
  let leaving = false

  watch(current, (slide, previous) => {
    const { slide: remembered, behind = [] } = state()
    if (!previous) window.history.replaceState(stateWith({ slide }), '')
    else if (slide === remembered) return
    else if (slide === behind.at(-1)) window.history.back()
    else window.history.pushState(stateWith({ slide, behind: [...behind, previous] }), '')
  })
  useEventListener('popstate', () => {
    const { slide } = state()
    if (slide && !leaving) current.value = slide as Slide
  })

  return async function leaveSlides() {
    const { behind = [] } = state()
    if (!behind.length) return
    leaving = true
    await new Promise(resolve => {
      window.addEventListener('popstate', resolve, { once: true })
      // If the browser has dropped the entries, no event comes.
      setTimeout(resolve, BACK_TIMEOUT)
      window.history.go(-behind.length)
    })
  }
}
