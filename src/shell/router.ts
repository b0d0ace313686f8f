import { createRouter, createWebHistory, type RouterScrollBehavior } from 'vue-router'
import { setRouter } from '@/session/navigation'
import { root } from '@/session/root'
import { giveUpSwitch } from '@/session/UserData'
import { initApplication, rememberAddress } from './initApplication'
import { followPage } from './pageChange'
import { routes } from './routes'

/** The first page stands at its top already: to scroll there would have a slow phone lay it out twice. */
const scrollBehavior: RouterScrollBehavior = (_to, from, saved) =>
  from.name && from.name !== 'signin' ? (saved ?? { top: 0 }) : false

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
