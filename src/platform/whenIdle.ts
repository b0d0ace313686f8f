const LONGEST_WAIT = 1000

/** Does what nobody waits for once the page has time: a slow phone has none while it draws. */
export function whenIdle(act: () => void) {
  if ('requestIdleCallback' in window) window.requestIdleCallback(act, { timeout: LONGEST_WAIT })
  else setTimeout(act)
}
