import { useIntervalFn } from '@vueuse/core'

/** Does something again and again while the page is looked at; one that takes long isn't begun twice. */
export function usePolling(act: () => Promise<unknown> | undefined, every: number) {
  let underWay = false
  useIntervalFn(async () => {
    if (underWay || document.hidden) return
    underWay = true
    await act()
    underWay = false
  }, every)
}
