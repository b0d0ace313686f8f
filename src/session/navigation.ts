import { nextTick } from 'vue'
import type { Router } from 'vue-router'
import { logUser } from './usageLog'
import { root } from './root'

let router: Router

/** The shell hands its router over, so that every floor can navigate. */
export const useRouterOf = (shell: Router) => (router = shell)

/** What a route was given beside its address; the screen gets it as props. */
let passed: Record<string, unknown> = {}
export const passedParams = () => passed

/**
 * Opens a route by its name. Parameters that aren't part of the address reach the screen all the same; `reload` draws
 * a screen anew that is already open.
 */
export async function go(route: string, params: Record<string, unknown> = {}, reload = false) {
  if (root.nav !== route) root.currentPage = ''
  root.nav = route
  passed = params
  const inAddress = Object.entries(params).filter(([, value]) => typeof value === 'string' || typeof value === 'number')
  await router.push({ name: route, params: Object.fromEntries(inAddress) as Record<string, string>, force: reload })
  await nextTick()
}

export const goBack = () => router.back()

/** Opens a destination of the menu. */
export function logSideMenu(entry: string, route: string, params?: Record<string, unknown>, reload?: boolean) {
  logUser('menu', entry)
  return go(route, params, reload)
}
