import { nextTick, shallowReactive, shallowRef, watch, type Ref } from 'vue'
import { loadRouteLocation, type HistoryState, type RouteLocation, type Router } from 'vue-router'
import { session } from '@/platform/storage'
import { currentLang } from './LangService'
import { explainLostCode } from './lostCode'
import { root } from './root'
import type { InterfaceLanguage } from './types/DisObj'
import { logUser } from './usageLog'
import { getMainUserSettings, user } from './user/state'

export type RouteParams = Record<string, unknown>

/** One visit to a screen. A new visit draws the screen anew; "back" returns to the earlier one. */
interface Visit {
  id: number
  /** The account for which it was made: for other accounts, it has no parameters. */
  account?: string
  /** The signed-in user, who may act for the owner of that account. */
  user?: string
  /** Most of them aren't part of the address. */
  params: RouteParams
}

declare module 'vue-router' {
  interface RouteMeta {
    /** The page's name until its screen gives another. */
    title?: () => string
    /** The route's parameters with their default values. */
    defaults?: RouteParams
    permission?: () => boolean
    /** The page of the menu’s entry to which this one belongs: the entry is marked on it. */
    menu?: string
    /**
     * "Back" shows the screen as it was left. Such a screen loads in `onShown`, and stops its timers in `onDeactivated`.
     * Not for a screen with a `<RouterView>`, which would go on showing its children.
     */
    keep?: boolean
    visit?: Visit
    /** The user is done here, and sees the result, as a saved post: going there again starts the screen anew. */
    isDone?: boolean
    /** The language of the visit: in another one, the screen is drawn anew. */
    lang?: InterfaceLanguage
  }
}

let router: Router

/** The shell hands its router over, so that lower folders can navigate. */
export function setRouter(shell: Router) {
  router = shell
  router.beforeEach((to, from) => {
    to.meta.visit = openings.get(to.fullPath) ?? visitOf(to.fullPath, from) ?? newVisit()
    to.meta.lang = currentLang()
  })
  router.afterEach((to, from, failure) => {
    if (failure) return
    // When the user enters an address, the browser doesn't know the visit.
    const isKnown = window.history.state?.visit?.id === to.meta.visit?.id
    if (!isKnown) router.options.history.replace(to.fullPath, historyState(to.meta.visit))
    if (to.name === from.name) return
    root.nav = to.name === 'signin' ? '' : String(to.name)
    if (frameOf(to) && frameOf(to) === frameOf(from)) return
    root.currentPage = ''
    root.pageModal = false
  })
  // The code of a screen can get lost with the connection.
  router.onError((error, to) =>
    explainLostCode(error, () => router.options.history.push(to.fullPath, historyState(to.meta.visit))),
  )
}

/** The page that shows a screen as one of its tabs. It keeps its name from tab to tab. */
const frameOf = ({ matched }: RouteLocation) => (matched.length > 2 ? matched.at(-2) : undefined)

/** Visits whose screens are still loading, by address. */
const openings = shallowReactive(new Map<string, Visit>())

export const isOpening = () => openings.size > 0

let lastVisit = Date.now()
const newVisit = (params: RouteParams = {}): Visit => ({
  id: ++lastVisit,
  account: user.settings.uuid,
  user: getMainUserSettings().uuid,
  params,
})

/** The visit that the browser's history remembers for an address, or the present one if its address is entered again. */
function visitOf(address: string, from: RouteLocation): Visit | undefined {
  const entry = window.history.state as { current?: string; visit?: Visit } | null
  const visit = (entry?.current === address && entry.visit) || (from.fullPath === address && from.meta.visit)
  return visit && visit.account === user.settings.uuid ? visit : undefined
}

interface Interrupted {
  address: string
  visit?: Visit
}
const interruptedKey = 'interrupted visit'

/** Keeps the parameters of the present visit while the user signs in, which may lead through pages of other sites. */
export function interruptVisit(address: string) {
  const { visit } = (window.history.state ?? {}) as { visit?: Visit }
  session.write(interruptedKey, { address, visit } satisfies Interrupted)
}

/** The user who had to sign in again; nobody if a link has led here. */
export const interruptedUser = () => session.read<Interrupted>(interruptedKey)?.visit?.user

function takeInterrupted(address: string): RouteParams | undefined {
  if (!user.settings.uuid) return undefined
  const left = session.read<Interrupted>(interruptedKey)
  session.remove(interruptedKey)
  return left?.address === address && left.visit?.account === user.settings.uuid ? left.visit?.params : undefined
}

/** A screen's parameters: from its visit, else from its address, else the defaults. */
export const paramsOf = ({ meta, params }: RouteLocation): RouteParams => ({
  ...meta.defaults,
  ...params,
  ...meta.visit?.params,
})

export const routeParams = () => paramsOf(router.currentRoute.value)

const MOST_REMEMBERED = 100_000

/** A copy for the browser's history, which can't hold a large one. */
function historyState(visit: Visit | undefined): HistoryState {
  const text = JSON.stringify(visit) ?? ''
  return { visit: text && text.length < MOST_REMEMBERED ? JSON.parse(text) : null }
}

/** Changes parameters of the open screen: "back" and a reload show it as it is now. */
export function keepParams(params: RouteParams) {
  const { visit } = router.currentRoute.value.meta
  if (!visit) return
  Object.assign(visit.params, params)
  window.history.replaceState({ ...window.history.state, ...historyState(visit) }, '')
}

/** What the user chooses on the open screen: "back" and a reload show it as it was left. */
export function keptParam<T>(name: string, initial: T): Ref<T> {
  const { visit } = router.currentRoute.value.meta
  const param = shallowRef((routeParams()[name] ?? initial) as T)
  // A late answer may change it when the user is on another screen.
  const isOpen = () => router.currentRoute.value.meta.visit?.id === visit?.id
  watch(param, value => isOpen() && keepParams({ [name]: value }), { flush: 'sync' })
  return param
}

export const endVisit = () => void (router.currentRoute.value.meta.isDone = true)

async function open(route: string, wanted: RouteParams, reload: boolean, replace: boolean) {
  const given = Object.entries(wanted).filter(([, value]) => value != null)
  const pattern = router.getRoutes().find(({ name }) => name === route)?.path
  const inAddress = given.filter(([name]) => pattern?.includes(`:${name}`))
  const beside = given.filter(param => !inAddress.includes(param))
  const target = router.resolve({ name: route, params: Object.fromEntries(inAddress) as Record<string, string> })
  const { fullPath, meta } = router.currentRoute.value
  const here = target.fullPath === fullPath
  const isNew = reload || meta.isDone || beside.length > 0
  if (here && !isNew) return window.scrollTo({ top: 0 })

  const visit = newVisit({ ...takeInterrupted(target.fullPath), ...Object.fromEntries(beside) })
  openings.set(target.fullPath, visit)
  try {
    await router.push({ path: target.fullPath, force: true, replace: replace || here, state: historyState(visit) })
  } catch {
    return // The user has been told, and stays on the present page.
  } finally {
    if (openings.get(target.fullPath) === visit) openings.delete(target.fullPath)
  }
  await nextTick()
}

/**
 * Opens a screen by the name of its route. Parameters reach it even when they aren't part of the address. If the screen
 * is open already, it scrolls to its top, or with `reload` is drawn anew.
 */
export const go = (route: string, params: RouteParams = {}, reload = false) => open(route, params, reload, false)

/** Like `go`, but the new screen replaces the present one in the browser's history. */
export const goInstead = (route: string, params: RouteParams = {}, reload = false) => open(route, params, reload, true)

export const goBack = () => router.back()

/** Names the page in the header. For a full-page view, `section` names its way back and `returnTo` is the route there. */
export function setCurrentPage(page = '', section = '', fromStream = false, returnTo?: string) {
  root.currentPage = page
  root.currentSection = section
  if (fromStream) root.lastNav = 'stream'
  else if (root.lastNav === 'stream') root.lastNav = ''
  if (returnTo) root.lastNav = returnTo
}

/** A link has led here, and no page of the application was open before. */
const isFirstPage = () => (window.history.state as HistoryState | null)?.back === null

const menuOf = ({ meta, name }: RouteLocation) => meta.menu ?? String(name)

function pageAbove() {
  const here = router.currentRoute.value
  return menuOf(here) === here.name ? 'main.articles' : menuOf(here)
}

/** Leaves a full-page view for the page before it. */
export function backFromPageModal() {
  const target = root.lastNav
  root.pageModal = false
  if (!target) return isFirstPage() ? goInstead(pageAbove()) : goBack()
  if (target === 'stream') return go('main.articles', {}, true)
  if (!target.startsWith('main.eCommunication.')) root.lastNav = null
  // A page from which the user has come is shown as they left it.
  const isBefore = window.history.state?.back === router.resolve({ name: target }).fullPath
  return isBefore ? goBack() : go(target)
}

/** Loads the code of a screen. */
export const loadScreen = (route: string) => loadRouteLocation(router.resolve({ name: route }))

/** Whether this user may open the route, and its name is all that it needs. */
export function canOpen(route: string): boolean {
  if (!router.hasRoute(route)) return false
  try {
    const { matched, meta } = router.resolve({ name: route })
    return !matched.at(-1)?.redirect && meta.permission?.() !== false
  } catch {
    return false // The address needs parameters.
  }
}

/** Whether the present page belongs to the same entry of the menu as this route. */
export const isInMenuOf = (route: string) =>
  menuOf(router.resolve({ name: route })) === menuOf(router.currentRoute.value)

export const currentRoute = () => router.currentRoute.value.name

/**
 * For what follows an answer of the server: `const isHere = notePage()` tells later whether the user is still on this page.
 * A late answer never takes them away from where they have gone since.
 */
export function notePage(): () => boolean {
  const page = router.currentRoute.value
  return () => router.currentRoute.value === page && !isOpening()
}

/** For the header and the window's title. */
export const pageTitle = () => root.currentPage || router.currentRoute.value.meta.title?.() || ''

export function logSideMenu(entry: string, route: string, params?: RouteParams, reload?: boolean) {
  logUser('menu', entry)
  return go(route, params, reload)
}
