/*
 * Prepares the environment, starts the router and mounts the application, in an order that later
 * steps rely on.
 */
import { createApp } from 'vue'
import '@/ui/styles/base.css'
import '@/ui/styles/controls.css'
import { openers } from '@/articles/openers'
import { deployment } from '@/platform/deployment'
import { bringPicturesBack } from '@/platform/connection/pictures'
import { readStartIntents } from '@/platform/launch/intents'
import { findTenant } from '@/platform/launch/tenant'
import { setInitLang } from '@/session/LangService'
import { followLostCode } from '@/session/lostCode'
import { loadSettingsEarly } from '@/signin/earlySettings'
import App from './App.vue'
import './brand/brand.css'
import { followBrand, initStyles } from './brand/brand'
import { openers as all } from './openers'
import { startRouter } from './router'
import { fillRoot, explainBlockedStorage } from './fillRoot'

/** Starts the main build. */
export async function start(page: HTMLElement) {
  // Has to finish first: the module puts its simulated services into device and replaces
  // window.fetch as it loads.
  if (deployment.simulatedDevice) await import('./phone/simulatedPhone')
  findTenant()
  readStartIntents()
  bringPicturesBack()
  initStyles()
  followBrand()
  fillRoot()
  Object.assign(openers, all)
  const router = startRouter()
  if (!deployment.app) loadSettingsEarly()
  // The texts have to be there before the first page is drawn.
  await setInitLang()
  if (deployment.app) (await import('./phone/phoneApp')).startPhoneApp()
  explainBlockedStorage()
  const app = createApp(App).use(router)
  // Receives the app before mounting, so it is in place for the first render.
  followLostCode(app)
  app.mount(page)
}
