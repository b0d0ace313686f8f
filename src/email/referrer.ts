import { goInstead, type RouteParams } from '@/session/navigation'

export const DASHBOARD = 'main.eCommunication.dashboard'
export const openDashboard = () => goInstead(DASHBOARD, {}, true)

/** The screen that opened another one: its route, and the parameters to open it with again. */
export interface ReferrerEntry extends RouteParams {
  dest: string
}

/** The way back through the e-mail screens, the latest last. Each screen passes it to the next as `referrer`. */
export type Referrers = ReferrerEntry[]

/** Adds the present screen to the way back, with its scroll position. `params` are what it needs on the return. */
export function pushReferrerStack({ referrer, ...params }: RouteParams, dest: string): { referrer: Referrers } {
  return { referrer: [...((referrer as Referrers | null) ?? []), { ...params, scrollTop: window.scrollY, dest }] }
}

/** Goes back to the screen that opened this one. `news` are parameters that only this return has. */
export function popReferrerStack(referrer: Referrers | null | undefined, otherwise: string, news: RouteParams = {}) {
  const { dest = otherwise, ...params } = referrer?.at(-1) ?? {}
  const left = referrer?.slice(0, -1) ?? []
  return goInstead(dest, { ...params, ...news, ...(left.length && { referrer: left }) }, true)
}
