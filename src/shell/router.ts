import { createRouter, createWebHistory } from 'vue-router'
import { useRouterOf } from '@/session/navigation'
import { initApplication } from './initApplication'
import { followPage } from './pageChange'
import { routes } from './routes'

/** The application's router, which starts at signing in. */
export function startRouter() {
  const history = createWebHistory('#!')
  initApplication(history)
  const router = createRouter({ history, routes, scrollBehavior: (_to, _from, saved) => saved ?? { top: 0 } })
  useRouterOf(router)
  router.beforeEach(to => (to.meta.permission?.() === false ? '/sign-in' : true))
  followPage(router)
  return router
}
