import { nextTick, toRaw } from 'vue'
import type { HistoryState, Router } from 'vue-router'
import { logUser } from './usageLog'
import { root } from './root'

export type RouteParams = Record<string, unknown>

/** One visit to a screen: a new one draws the screen anew, and "back" finds the former one again. */
interface Visit {
  id: number
  /** What the route was given; most of it isn't part of the address. */
  params: RouteParams
}

declare module 'vue-router' {
  interface RouteMeta {
    /** What the page is called until its screen names it. */
    title?: () => string
    /** The parameters of the route, with their values when nobody gives them. */
    defaults?: RouteParams
    permission?: () => boolean
    /** The screen stays as it is while another one is shown. */
    keep?: boolean
    visit?: Visit
  }
}

let router: Router

/** The shell hands its router over, so that every floor can navigate. */
export function useRouterOf(shell: Router) {
  router = shell
  router.beforeEach(to => {
    to.meta.visit = opening ?? visitOf(to.fullPath)
    opening = undefined
  })
}

let opening: Visit | undefined
let lastVisit = Date.now()

/** The visit that the browser's history remembers for an address, after "back" and after a reload. */
function visitOf(address: string): Visit | undefined {
  const entry = window.history.state as { current?: string; visit?: Visit } | null
  return entry?.current === address ? entry.visit : undefined
}

/** The parameters of the route on the page, as its screen gets them for props. */
export function routeParams(): RouteParams {
  const { meta, params } = router.currentRoute.value
  return { ...meta.defaults, ...params, ...meta.visit?.params }
}

const MOST_REMEMBERED = 100_000

/** A copy that the browser's history can hold; large ones are for this run only. */
function remembered(visit: Visit): HistoryState | null {
  const text = JSON.stringify(visit)
  return text.length < MOST_REMEMBERED ? JSON.parse(text) : null
}

async function open(route: string, params: RouteParams, reload: boolean, replace: boolean) {
  if (root.nav !== route) root.currentPage = ''
  root.nav = route

  const given = Object.fromEntries(Object.entries(params).filter(([, value]) => value != null))
  const inAddress = Object.entries(given).filter(([, value]) => typeof value === 'string' || typeof value === 'number')
  const target = router.resolve({ name: route, params: Object.fromEntries(inAddress) as Record<string, string> })
  const here = target.fullPath === router.currentRoute.value.fullPath
  if (here && !reload && !Object.keys(given).length) return

  const visit = { id: ++lastVisit, params: toRaw(given) }
  opening = visit
  await router.push({
    path: target.fullPath,
    force: true,
    replace: replace || here,
    state: { visit: remembered(visit) },
  })
  await nextTick()
}

/**
 * Opens a route by its name. Parameters that aren't part of the address reach the screen all the same; `reload` draws
 * a screen anew that is already open.
 */
export const go = (route: string, params: RouteParams = {}, reload = false) => open(route, params, reload, false)

/** As `go`; "back" then leads to where the present screen was opened from. */
export const goInstead = (route: string, params: RouteParams = {}, reload = false) => open(route, params, reload, true)

export const goBack = () => router.back()

/** Names the page in the header. `section` and `returnTo` belong to a full-page view: its way back, and where to. */
export function setCurrentPage(page = '', section = '', fromStream = false, returnTo?: string) {
  root.currentPage = page
  root.currentSection = section
  if (fromStream) root.lastNav = 'stream'
  else if (root.lastNav === 'stream') root.lastNav = ''
  if (returnTo) root.lastNav = returnTo
}

/** Leaves a full-page view for where it was opened from. */
export function backFromPageModal() {
  const target = root.lastNav
  root.pageModal = false
  root.currentPage = ''
  if (!target) return goBack()
  if (target === 'stream') return go('main.articles', { filter: 'All' }, true)
  if (!target.startsWith('main.eCommunication.')) root.lastNav = null
  return go(target)
}

export const routeExists = (route: string) => router.hasRoute(route)

/** Opens a destination of the menu. */
export function logSideMenu(entry: string, route: string, params?: RouteParams, reload?: boolean) {
  logUser('menu', entry)
  return go(route, params, reload)
}
