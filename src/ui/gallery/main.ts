/*
 * Sets up the policy, the settings and the language in turn, and mounts the gallery only when all
 * texts have loaded.
 */
import { createApp } from 'vue'
import '@/ui/styles/base.css'
import '@/ui/styles/controls.css'
import { queryValue } from '@/platform/address'
import { setPolicy } from '@/platform/policy'
import { allTexts, setInitLang, setLang } from '@/session/LangService'
import { loadSettings } from '@/session/UserData'
import Gallery from './Gallery.vue'

setPolicy()
await loadSettings()
await setInitLang()
const lang = queryValue('lang')
if (lang) await setLang(lang)
await allTexts()
createApp(Gallery).mount('#app')
