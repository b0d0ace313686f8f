import { nextTick, shallowReactive } from 'vue'
import { loadRouteLocation, type HistoryState, type RouteLocation, type Router } from 'vue-router'
import { root } from './root'
import { logUser } from './usageLog'
import { user } from './user/state'

export type RouteParams = Record<string, unknown>

/** One visit to a screen: a new one draws the screen anew, and "back" finds the former one again. */
interface Visit {
  id: number
  /** The account it was made with: nobody else gets what it holds. */
  account?: string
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
    /**
     * "Back" finds the screen as it was left: it names the page when it is activated again, and lets its timers rest
     * while it is deactivated. Not for a screen that frames others, which would go on showing them.
     */
    keep?: boolean
    visit?: Visit
  }
}

let router: Router

/** The shell hands its router over, so that every floor can navigate. */
export function setRouter(shell: Router) {
  router = shell
  router.beforeEach(to => {
    to.meta.visit = openings.get(to.fullPath) ?? visitOf(to.fullPath)
  })
  router.afterEach((to, from, failure) => {
    if (failure || to.name === from.name) return
    root.nav = to.name === 'signin' ? '' : String(to.name)
    if (frameOf(to) && frameOf(to) === frameOf(from)) return
    root.currentPage = ''
    root.pageModal = false
  })
  // The code of a screen comes over the connection as well.
  router.onError(() => (root.errorObj = { message: 'noConnection' }))
}

/** The page that holds a screen as one of its tabs: it stays, and with it the name that it has given. */
const frameOf = ({ matched }: RouteLocation) => (matched.length > 2 ? matched.at(-2) : undefined)

/** The visits on their way, by their address: a person may ask for the next page before the last one is there. */
const openings = shallowReactive(new Map<string, Visit>())

/** A screen has been asked for whose code is still on its way. */
export const isOpening = () => openings.size > 0

let lastVisit = Date.now()

/** The visit that the browser's history remembers for an address. */
function visitOf(address: string): Visit | undefined {
  const entry = window.history.state as { current?: string; visit?: Visit } | null
  return entry?.current === address && entry.visit?.account === user.settings.uuid ? entry.visit : undefined
}

let interrupted: { address: string; visit?: Visit } | undefined

/** Keeps what the page on the screen was given over a new start, which leads through signing in. */
export function interruptVisit(address: string) {
  interrupted = { address, visit: (window.history.state as { visit?: Visit } | null)?.visit }
}

function takeInterrupted(address: string): RouteParams | undefined {
  const left = interrupted
  interrupted = undefined
  return left?.address === address && left.visit?.account === user.settings.uuid ? left.visit?.params : undefined
}

/** What a screen is given: what its visit brings, what its address holds, and for the rest the defaults. */
export const paramsOf = ({ meta, params }: RouteLocation): RouteParams => ({
  ...meta.defaults,
  ...params,
  ...meta.visit?.params,
})

export const routeParams = () => paramsOf(router.currentRoute.value)

const MOST_REMEMBERED = 100_000

/** A copy that the browser's history can hold; large ones are for this run only. */
function remembered(visit: Visit): HistoryState | null {
  const text = JSON.stringify(visit)
  return text.length < MOST_REMEMBERED ? JSON.parse(text) : null
}

async function open(route: string, wanted: RouteParams, reload: boolean, replace: boolean) {
  const given = Object.fromEntries(Object.entries(wanted).filter(([, value]) => value != null))
  const pattern = router.getRoutes().find(({ name }) => name === route)?.path
  const inAddress = Object.entries(given).filter(([name]) => pattern?.includes(`:${name}`))
  const target = router.resolve({ name: route, params: Object.fromEntries(inAddress) as Record<string, string> })
  const here = target.fullPath === router.currentRoute.value.fullPath
  if (here && !reload && Object.keys(given).length === inAddress.length) return window.scrollTo({ top: 0 })

  const params = { ...takeInterrupted(target.fullPath), ...given }
  const visit = { id: ++lastVisit, account: user.settings.uuid, params }
  openings.set(target.fullPath, visit)
  const state = { visit: remembered(visit) }
  try {
    await router.push({ path: target.fullPath, force: true, replace: replace || here, state })
  } catch {
    return // The person has been told, and stays where they are.
  } finally {
    if (openings.get(target.fullPath) === visit) openings.delete(target.fullPath)
  }
  await nextTick()
}

/**
 * Opens a route by its name. Parameters that aren't part of the address reach the screen all the same. A screen that is
 * already open only shows its top, and with `reload` is drawn anew.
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

/** Nothing of the application was open before: a link has led here. */
const isFirstPage = () => (window.history.state as HistoryState | null)?.back === null

/** Leaves a full-page view for where it was opened from. */
export function backFromPageModal() {
  const target = root.lastNav
  root.pageModal = false
  if (!target) return isFirstPage() ? go('main.articles') : goBack()
  // The feed comes back as it was left.
  if (target === 'stream') return go('main.articles', {}, true)
  if (!target.startsWith('main.eCommunication.')) root.lastNav = null
  // A page that remembers where it was opened from leads back to the same place there.
  const { dest, ...place } = (routeParams().referrer as RouteParams[] | null)?.at(-1) ?? {}
  return go(target, dest === target ? place : {})
}

/** Fetches the code of a screen that is about to be opened. */
export const prepare = (route: string) => void loadRouteLocation(router.resolve({ name: route })).catch(() => {})

/** Whether a control may lead to a route: its name is all it takes to open it, and this person may. */
export function canOpen(route: string): boolean {
  if (!router.hasRoute(route)) return false
  try {
    const { matched, meta } = router.resolve({ name: route })
    return !matched.at(-1)?.redirect && meta.permission?.() !== false
  } catch {
    return false // Its address needs more.
  }
}

export const currentRoute = () => router.currentRoute.value.name

/** What the page is called, in the header and in the window's title. */
export const pageTitle = () => root.currentPage || router.currentRoute.value.meta.title?.() || ''

/** Opens a destination of the menu. */
export function logSideMenu(entry: string, route: string, params?: RouteParams, reload?: boolean) {
  logUser('menu', entry)
  return go(route, params, reload)
}
