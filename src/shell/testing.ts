import { vi } from 'vitest'
import { startRouter } from './router'

/** The application's router with empty screens: a test of the way to a screen doesn't wait for what that shows. */
export function startEmptyRouter() {
  vi.spyOn(window, 'scrollTo').mockReturnValue()
  const router = startRouter()
  for (const record of router.getRoutes()) record.components = { default: { render: () => null } }
  return router
}
