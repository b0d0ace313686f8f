import type { App } from 'vue'
import { explainLostCode, isLostCode } from '@/session/lostCode'

/** Code that a click needs can get lost with the connection. */
export function followLostCode(app: App) {
  window.addEventListener('unhandledrejection', event => {
    if (!isLostCode(event.reason)) return
    event.preventDefault()
    void explainLostCode(event.reason)
  })
  app.config.errorHandler = error => {
    if (!isLostCode(error)) throw error
    void explainLostCode(error)
  }
}
