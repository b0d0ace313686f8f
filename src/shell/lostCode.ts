import type { App } from 'vue'
import { root } from '@/session/root'

/** Tells the user about a lost connection when code that a click needs doesn't load. */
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
