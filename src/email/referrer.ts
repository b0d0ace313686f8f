import { goInstead, type RouteParams } from '@/session/navigation'

/** Where the e-mail screens lead back to that were opened from nowhere else. */
export const DASHBOARD = 'main.eCommunication.dashboard'

/** Where a screen was opened from: the name of that screen, with what it was given. */
export interface ReferrerEntry extends RouteParams {
  dest: string
}

/** The way back through the e-mail screens, the latest last. It travels from screen to screen as `referrer`. */
export type Referrers = ReferrerEntry[]

/**
 * Adds the opener to the way back. `opener` is what it was given, and what it wants to be given on the return; there it
 * also learns how far down the person was.
 */
export function pushReferrerStack({ referrer, ...opener }: RouteParams, dest: string): { referrer: Referrers } {
  return { referrer: [...((referrer as Referrers | null) ?? []), { ...opener, scrollTop: window.scrollY, dest }] }
}

/** Goes back to where the screen was opened from. */
export function popReferrerStack(referrer: Referrers | null | undefined, otherwise: string) {
  const { dest = otherwise, ...params } = referrer?.at(-1) ?? {}
  const left = referrer?.slice(0, -1) ?? []
  return goInstead(dest, left.length ? { ...params, referrer: left } : params, true)
}
