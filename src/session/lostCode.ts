import { watch, type App } from 'vue'
import { isConnected, offline } from '@/platform/connection/connection'
import { session } from '@/platform/storage'
import { reloadTheApp } from '@/platform/windows'
import { hasNews } from './acts'
import { isSending } from './http'
import { root } from './root'

const lost = new WeakSet<Error>()
window.addEventListener('vite:preloadError', ({ payload }) => lost.add(payload))
const isLostCode = (error: unknown) => error instanceof Error && lost.has(error)

const RELOADED = 'reloaded for lost code'

/** Loading the page again helps once, and again after the next loss of the connection. */
let reloadHelps = !session.take(RELOADED)
watch(offline, isLost => (reloadHelps ||= isLost), { flush: 'sync' })

/**
 * Loads the page again if that can bring back the code that the user needs: Firefox never asks again for a file that it
 * has missed, and after a delivery the files have other names. What is unsaved in forms is kept. Answers whether the
 * page is being left.
 */
export async function reloadForCode(error: unknown, setAddress?: () => void): Promise<boolean> {
  if (!isLostCode(error) || !(await isConnected()) || !reloadHelps || isSending()) return false
  session.write(RELOADED, true)
  // Without storage, the page would reload endlessly, and lose what was typed.
  if (!session.read(RELOADED)) return false
  reloadHelps = false
  setAddress?.()
  reloadTheApp(true)
  return true
}

/** To be called when something that the user has asked for didn't load. */
export async function explainLostCode(error: unknown, setAddress?: () => void) {
  if (!(await reloadForCode(error, setAddress))) root.errorObj = { message: 'noConnection' }
}

/** After an act that has worked, the page does without the rest: once loaded again, it wouldn't show the outcome. */
const mendLostCode = (error: unknown) => hasNews() || void explainLostCode(error)

/** Sees to code that a click needs and that doesn't load. */
export function followLostCode(app: App) {
  window.addEventListener('unhandledrejection', event => {
    if (!isLostCode(event.reason)) return
    event.preventDefault()
    mendLostCode(event.reason)
  })
  app.config.errorHandler = error => {
    if (!isLostCode(error)) throw error
    mendLostCode(error)
  }
}
