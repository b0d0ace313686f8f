import { watch } from 'vue'
import { createRouter, createWebHistory, type RouteLocation, type RouterScrollBehavior } from 'vue-router'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { paramsOf, setRouter } from '@/session/navigation'
import { closeAllErrorModals } from '@/session/popups'
import { root } from '@/session/root'
import { giveUpSwitch, user } from '@/session/UserData'
import { presentPlace, returnTo, stopReturning, type Place } from '@/ui/place'
import { initApplication, rememberAddress } from './initApplication'
import { followPage } from './pageChange'
import { routes } from './routes'

/** The bar at the foot of a phone may lie over the page, in pixels. */
const HIDDEN_BELOW = 80

/** How the user left each visit. */
const places = new Map<number, Place>()

const scrollBehavior: RouterScrollBehavior = (to, from) => {
  // The first page is at its top already, and scrolling would make a slow phone lay it out twice.
  if (!from.name || from.name === 'signin') return false
  const place = places.get(to.meta.visit!.id) ?? { top: Number(paramsOf(to).scrollTop ?? 0), articles: [] }
  if (place.top) {
    returnTo(place)
    return false
  }
  window.scrollTo({ top: 0, behavior: 'instant' })
  // A page may set the focus further down.
  const focused = document.activeElement?.closest('main > *') && document.activeElement
  const isBelow = focused && focused.getBoundingClientRect().bottom > window.innerHeight - HIDDEN_BELOW
  if (isBelow) focused.scrollIntoView({ block: 'center', behavior: 'instant' })
  return false
}

const mayOpen = ({ meta }: RouteLocation) => meta.permission?.() !== false

export function startRouter() {
  const history = createWebHistory('#!')
  initApplication(history)
  const router = createRouter({ history, routes, scrollBehavior })
  setRouter(router)
  followPage(router)
  // The page that the user leaves is still there.
  router.afterEach((_to, { meta: { visit } }, failure) => {
    if (failure || !visit) return
    stopReturning()
    places.set(visit.id, presentPlace())
  })
  router.beforeEach(to => {
    const inside = to.path.startsWith('/main/')
    // The new account's record didn't load, so the user is back in the former account.
    if (inside) giveUpSwitch()
    // After signing out, the browser's history still has the user's screens.
    const visitor = inside && !root.userSignedIn
    if (visitor) rememberAddress(to.fullPath)
    return visitor || !mayOpen(to) ? { path: '/sign-in', replace: true } : true
  })
  // What the user has written stays on the page when their right to it ends.
  watch(
    () => [user.settings.uuid, mayOpen(router.currentRoute.value)],
    ([uuid, isOpen], [uuidBefore, wasOpen]) => {
      if (uuid !== uuidBefore || !wasOpen || isOpen) return
      // The service may have refused to load the page again.
      closeAllErrorModals()
      void showAlert(langDoc.errorModal.accessEnded)
    },
  )
  return router
}
