const LONGEST_WAIT = 1000

/** For work that nobody waits for: a slow phone first finishes drawing the page. */
export function whenIdle(act: () => void) {
  if ('requestIdleCallback' in window) window.requestIdleCallback(act, { timeout: LONGEST_WAIT })
  else setTimeout(act)
}
