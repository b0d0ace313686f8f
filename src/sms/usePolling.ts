import { useIntervalFn } from '@vueuse/core'
import { notTwice } from '@/platform/notTwice'

/** Calls `act` again and again while the page is visible, and never while an earlier call is still running. */
export function usePolling(act: () => Promise<unknown>, every: number) {
  const actOnce = notTwice(act)
  useIntervalFn(() => document.hidden || void actOnce(), every)
}
