import { createMemoryHistory, createRouter, type RouteRecordRaw } from 'vue-router'
import { setRouter } from './navigation'

/** A router for tests, with an empty screen under each name. */
export function routerWith(...screens: (string | RouteRecordRaw)[]) {
  const routes = screens.map(screen =>
    typeof screen === 'string' ? { name: screen, path: `/${screen}`, component: {} } : screen,
  )
  const router = createRouter({ history: createMemoryHistory(), routes })
  setRouter(router)
  return router
}
