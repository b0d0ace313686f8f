import { createRouter, createWebHistory, type RouterScrollBehavior } from 'vue-router'
import { setRouter } from '@/session/navigation'
import { root } from '@/session/root'
import { giveUpSwitch } from '@/session/UserData'
import { initApplication, rememberAddress } from './initApplication'
import { followPage } from './pageChange'
import { routes } from './routes'

const scrollBehavior: RouterScrollBehavior = (_to, from, saved) => {
  // The first page stands at its top already: to scroll there would have a slow phone lay it out twice.
  if (!from.name || from.name === 'signin') return false
  if (saved) return saved
  window.scrollTo({ top: 0, behavior: 'instant' })
  // A page may have somebody begin further down.
  const begun = document.activeElement
  if (begun?.closest('main > *')) begun.scrollIntoView({ block: 'nearest', behavior: 'instant' })
  return false
}

/** The application's router, which starts at signing in. */
export function startRouter() {
  const history = createWebHistory('#!')
  initApplication(history)
  const router = createRouter({ history, routes, scrollBehavior })
  setRouter(router)
  followPage(router)
  router.beforeEach(to => {
    const inside = to.path.startsWith('/main/')
    // Back from an account that didn't load, one is with the former one again: screens never mix two.
    if (inside) giveUpSwitch()
    // The browser's history still leads to the screens of somebody who has signed out.
    const visitor = inside && !root.userSignedIn
    if (visitor) rememberAddress(to.fullPath)
    return visitor || to.meta.permission?.() === false ? { path: '/sign-in', replace: true } : true
  })
  return router
}
