import { shallowReactive } from 'vue'
import { noteStart } from '@/platform/launch/lastStart'
import { local } from '@/platform/storage'
import type { LanguageTable } from '@/texts'
import { parts } from '@/texts/parts'
import { root } from './root'
import type { InterfaceLanguage, TextOverrides } from './types/DisObj'
import type { UserSettings } from './types/UserSettings'
import { currentlyDelegating } from './user/acting'
import { getUUID } from './user/record'
import { updateSettings } from './user/save'
import { getMainUserSettings, user } from './user/state'
import { isTable } from './workingCopy'

/** The texts of the present language. Every visible text is read from here. */
export const langDoc = shallowReactive({} as LanguageTable)

const known = (lang: string | null | undefined): InterfaceLanguage | undefined => {
  const code = lang?.toLowerCase()
  return code === 'en' || code === 'fr' ? code : undefined
}

const state = shallowReactive({ lang: known(document.documentElement.lang) ?? 'en' })

export const currentLang = () => state.lang

/** The latest choice. Its texts may still be loading. */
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
    if (wanted === lang) wanted = state.lang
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

/** An organisation's own texts replace existing ones. They can't add any. */
export function withOverrides(table: TextOverrides, overrides: TextOverrides): TextOverrides {
  const result = { ...table }
  for (const [key, own] of Object.entries(overrides)) {
    if (!Object.hasOwn(table, key)) continue
    const text = table[key]!
    if (own === null || isTable(text) !== isTable(own)) continue
    result[key] = isTable(text) && isTable(own) ? withOverrides(text, own) : own
  }
  return result
}

/** Storage key of the language that a visitor has chosen, until it is in the record of the user who signs in. */
const visitorsChoice = 'language'

/** Activates the user's language. For a visitor, and for a user without any, that of the start stays. */
export async function setInitLang() {
  const chosen = known(local.get(visitorsChoice))
  if (!chosen) local.remove(visitorsChoice)
  const { disObj, uuid } = getMainUserSettings()
  const active = await activate(chosen ?? known(disObj?.lang) ?? state.lang)
  if (active && chosen && uuid) void saveLang(chosen)
}

/** Switches the interface language, without `lang` to the other one. If it can't be saved, the page switches back. */
export async function setLang(lang?: string) {
  const former = state.lang
  const chosen = lang === undefined ? (wanted === 'en' ? 'fr' : 'en') : (known(lang) ?? 'en')
  if (chosen === wanted || !(await activate(chosen))) return
  if (!getUUID()) local.set(visitorsChoice, chosen)
  else if (!(await saveLang(chosen)) && wanted === chosen) await activate(known(user.settings.disObj?.lang) ?? former)
}

/** Saves the language in the user's own record. A delegate's choice waits on this device until they leave the owner's. */
async function saveLang(lang: InterfaceLanguage): Promise<boolean> {
  if (currentlyDelegating()) {
    local.set(visitorsChoice, lang)
    return true
  }
  const isSaved =
    user.settings.disObj?.lang === lang ||
    (await updateSettings('languageToggle', record => (record.disObj = { ...record.disObj, lang })))
  if (isSaved) {
    local.remove(visitorsChoice)
    noteStart({ lang })
  }
  return isSaved
}

/** The language of the user's interests and content. */
export const getUserLang = (settings?: UserSettings) => settings?.disObj?.termsLang ?? state.lang
