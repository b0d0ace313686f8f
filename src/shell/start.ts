import { createApp } from 'vue'
import '@/ui/styles/base.css'
import '@/ui/styles/controls.css'
import { startUp } from '@/platform/startup'
import { setInitLang } from '@/session/LangService'
import App from './App.vue'

/** Starts the main build: first what the page was opened for, then the language, then the screens. */
export async function start(page: HTMLElement) {
  startUp()
  await setInitLang()
  const { router } = await import('./router')
  createApp(App).use(router).mount(page)
}
