import { createRouter, createWebHistory } from 'vue-router'
import { setRouter } from '@/session/navigation'
import { root } from '@/session/root'
import { giveUpSwitch } from '@/session/UserData'
import { initApplication, rememberAddress } from './initApplication'
import { followPage } from './pageChange'
import { routes } from './routes'

/** The application's router, which starts at signing in. */
export function startRouter() {
  const history = createWebHistory('#!')
  initApplication(history)
  const router = createRouter({ history, routes, scrollBehavior: (_to, _from, saved) => saved ?? { top: 0 } })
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
