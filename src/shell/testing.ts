import { vi } from 'vitest'
import { startRouter } from './router'

/** The application's router with empty screens, so that tests don't wait for their content. */
export function startEmptyRouter() {
  vi.spyOn(window, 'scrollTo').mockReturnValue()
  const router = startRouter()
  for (const record of router.getRoutes()) record.components = { default: { render: () => null } }
  return router
}
