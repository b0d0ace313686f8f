import { shallowReactive } from 'vue'
import { local } from '@/platform/storage'
import { reloadTheApp } from '@/platform/windows'
import type { LanguageTable } from '@/texts'
import { parts } from '@/texts/parts'
import { root } from './root'
import type { InterfaceLanguage, TextOverrides } from './types/DisObj'
import type { UserSettings } from './types/UserSettings'
import { currentlyDelegating } from './user/acting'
import { updateSettings } from './user/save'
import { getMainUserSettings, user } from './user/state'

/** The texts of the present language. Every visible text is read from here. */
export const langDoc = shallowReactive({} as LanguageTable)

const known = (lang: string | null | undefined): InterfaceLanguage | undefined => {
  const code = lang?.toLowerCase()
  return code === 'en' || code === 'fr' ? code : undefined
}

const state = shallowReactive({ lang: known(document.documentElement.lang) ?? 'en' })

export const currentLang = () => state.lang

let wanted = state.lang

/** Answers false when the texts couldn't be loaded: the user is told, and the language stays as it is. */
async function activate(lang: InterfaceLanguage): Promise<boolean> {
  wanted = lang
  try {
    const { first } = await parts[lang].first()
    const later = 'eCommunication' in langDoc ? (await parts[lang].later()).later : undefined
    if (wanted !== lang) return false
    state.lang = lang
    document.documentElement.lang = lang
    take({ ...first, ...later })
    return true
  } catch (error) {
    if (!('controller' in langDoc)) throw error
    root.errorObj = { message: 'noConnection' }
    return false
  }
}

/** Loads the texts that the first page doesn't need. */
export async function allTexts() {
  while (!('eCommunication' in langDoc)) {
    const lang = state.lang
    const { later } = await parts[lang].later()
    if (state.lang === lang) take(later)
  }
}

function take(sections: Partial<Record<keyof LanguageTable, unknown>>) {
  const overrides = user.settings.disObj?.langOverrides?.[state.lang === 'fr' ? 'FR' : 'EN']
  Object.assign(langDoc, overrides ? withOverrides(sections as TextOverrides, overrides) : sections)
}

const isSection = (entry: TextOverrides[string]): entry is TextOverrides =>
  typeof entry === 'object' && !Array.isArray(entry)

/** An organisation's own texts replace existing ones. They can't add any. */
export function withOverrides(table: TextOverrides, overrides: TextOverrides): TextOverrides {
  const result = { ...table }
  for (const [key, own] of Object.entries(overrides)) {
    if (!Object.hasOwn(table, key)) continue
    const text = table[key]!
    if (isSection(text) !== isSection(own)) continue
    result[key] = isSection(text) && isSection(own) ? withOverrides(text, own) : own
  }
  return result
}

/**
 * Activates the language chosen on this device, else the one in the user's record. A choice on the device goes into the
 * user's record, but never into that of an account owner.
 */
export async function setInitLang() {
  const chosen = known(local.get('language'))
  if (!chosen) local.remove('language')
  const { disObj, uuid } = getMainUserSettings()
  // Before the record is loaded, the language of the start stays.
  const active = await activate(chosen ?? known(disObj?.lang) ?? (uuid ? 'en' : state.lang))
  if (active && chosen) void rememberOnServer(chosen)
}

/**
 * Switches the interface language, without `lang` to the other one, and remembers it on this device. With
 * `uSettingsBool` it also goes into the user's record; if the server refuses that, the page switches back.
 */
export async function setLang(lang?: string, reloadBool = false, uSettingsBool = false) {
  const former = state.lang
  const chosen = lang === undefined ? (former === 'en' ? 'fr' : 'en') : (known(lang) ?? 'en')
  if (chosen === former || !(await activate(chosen))) return
  local.set('language', chosen)

  if (uSettingsBool && !(await rememberOnServer(chosen))) {
    if (state.lang === chosen) await setLang(former)
  } else if (reloadBool) reloadTheApp(uSettingsBool)
}

async function rememberOnServer(lang: InterfaceLanguage): Promise<boolean> {
  const { disObj, uuid } = user.settings
  if (!uuid || !disObj || disObj.lang === lang || currentlyDelegating()) return true
  return updateSettings('languageToggle', record => (record.disObj!.lang = lang))
}

/** The language of the user's interests and content. */
export const getUserLang = (settings?: UserSettings) => settings?.disObj?.termsLang ?? state.lang
