import type { App } from 'vue'
import { root } from '@/session/root'

/** Code comes over the connection as well: when what somebody asked for needs some that doesn't arrive, they are told. */
export function explainLostCode(app: App) {
  const lost = new WeakSet<Error>()
  window.addEventListener('vite:preloadError', ({ payload }) => lost.add(payload))

  function explain(error: unknown): boolean {
    const isLost = error instanceof Error && lost.has(error)
    if (isLost) root.errorObj = { message: 'noConnection' }
    return isLost
  }
  window.addEventListener('unhandledrejection', event => explain(event.reason) && event.preventDefault())
  app.config.errorHandler = error => {
    if (!explain(error)) throw error
  }
}
