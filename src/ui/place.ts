/** Where the user is on a page. */
export interface Place {
  top: number
  /** The articles in view. They tell the place exactly: cards above them get their heights only when they come into view. */
  articles: { title: string; top: number }[]
}

const HEADER = 64

/** `title` is the id of the heading. */
const cardOf = (title: string) => document.getElementById(title)?.closest('article')

export const presentPlace = (): Place => ({
  top: window.scrollY,
  articles: [...document.querySelectorAll('#menuContent article [id^="title_"]')].flatMap(({ id }) => {
    const { bottom, top } = cardOf(id)!.getBoundingClientRect()
    return bottom > HEADER && top < window.innerHeight ? { title: id, top } : []
  }),
})

let returning: { top: number; stop: () => void } | undefined

export const stopReturning = () => returning?.stop()

/** Whether a list has to draw more entries, so that the user can return to their place. */
export const isTooShort = () =>
  !!returning && document.documentElement.scrollHeight < returning.top + window.innerHeight

/**
 * Takes the user back to a place as soon as the page is long enough, and keeps them there while the page gets the rest of
 * its content, until they do something or anything else scrolls the page.
 */
export function returnTo({ top, articles }: Place) {
  stopReturning()
  const page = document.documentElement
  const listening = new AbortController()
  const { signal } = listening
  let here = window.scrollY
  let height = page.scrollHeight

  function move() {
    if (signal.aborted) return
    const before = window.scrollY
    const seen = articles.find(({ title }) => cardOf(title))
    const way = seen ? cardOf(seen.title)!.getBoundingClientRect().top - seen.top : top - before
    window.scrollBy({ top: way, behavior: 'instant' })
    here = window.scrollY
    height = page.scrollHeight
    // Cards that have come into view get their heights.
    if (here !== before) requestAnimationFrame(move)
  }

  /** The browser itself scrolls when the page becomes shorter. */
  const noteScroll = () => page.scrollHeight === height && Math.abs(window.scrollY - here) > 1 && stop()

  const size = new ResizeObserver(move)
  function stop() {
    listening.abort()
    size.disconnect()
    page.style.overflowAnchor = ''
    returning = undefined
  }

  returning = { top, stop }
  // The browser doesn't keep its own place.
  page.style.overflowAnchor = 'none'
  size.observe(document.getElementById('menuContent')!)
  window.addEventListener('scroll', noteScroll, { signal })
  for (const act of ['pointerdown', 'wheel', 'keydown'])
    window.addEventListener(act, stop, { capture: true, passive: true, signal })
  move()
}
