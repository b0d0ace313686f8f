/*
 * Prepares `root`, the brand, the router and the texts, and mounts the application last, so that
 * its first screen finds them in place.
 */
import { createApp } from 'vue'
import { createRouter, createWebHistory } from 'vue-router'
import '@/ui/styles/base.css'
import '@/ui/styles/controls.css'
import { openers } from '@/articles/openers'
import { bringPicturesBack } from '@/platform/connection/pictures'
import { composeLink, readStartIntents } from '@/platform/launch/intents'
import { setInitLang } from '@/session/LangService'
import { followLostCode } from '@/session/lostCode'
import { setRouter } from '@/session/navigation'
import { root } from '@/session/root'
import App from '../App.vue'
import '../brand/brand.css'
import { followBrand, initStyles } from '../brand/brand'
import { openers as all } from '../openers'
import { followPage } from '../pageChange'
import { explainBlockedStorage } from '../fillRoot'
import { findUser } from './findUser'
import { routes } from './routes'

/** Starts the engage build, which the browser's plug-in shows beside a person's profile or another page. */
export async function start(page: HTMLElement) {
  readStartIntents()
  Object.assign(root, composeLink())
  bringPicturesBack()
  // `followBrand` reacts only to records loaded from now on; until one arrives, the page has the
  // stored or built-in brand.
  initStyles()
  followBrand()
  Object.assign(openers, all)

  const router = createRouter({ history: createWebHistory('#!'), routes })
  setRouter(router)
  followPage(router)
  // Screens under `/main/` wait for the user's record; without a signed-in user they lead to the
  // sign-in page, which isn't guarded itself.
  router.beforeEach(async to => !to.path.startsWith('/main/') || (await findUser()) || '/sign-in')

  await setInitLang()
  // Takes its message from `langDoc`, so the language has to be loaded before.
  explainBlockedStorage()
  const app = createApp(App).use(router)
  followLostCode(app)
  app.mount(page)
}
