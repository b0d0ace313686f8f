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

/** The active table: every visible text is read from here, and the page follows when the language changes. */
export const langDoc = shallowReactive({} as LanguageTable)

const known = (lang: string | null | undefined): InterfaceLanguage | undefined => {
  const code = lang?.toLowerCase()
  return code === 'en' || code === 'fr' ? code : undefined
}

const state = shallowReactive({ lang: known(document.documentElement.lang) ?? 'en' })

export const currentLang = () => state.lang

let wanted = state.lang

/**
 * Makes a language's texts the active ones, with all that a screen may be showing. Says whether they arrived: when
 * they didn't, the person is told and the page keeps the language that it has.
 */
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

/** Waits until the texts of all screens are there. */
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

/** A copy of a table with the client's own texts; they replace texts that exist and can add none. */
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
 * Chooses the language: the one chosen on this device, else the person's own. A signed-in person's record follows the
 * device; an owner's record never follows a delegate's. The texts that the organisation words itself come along.
 */
export async function setInitLang() {
  const chosen = known(local.get('language'))
  if (!chosen) local.remove('language')
  const { disObj, uuid } = getMainUserSettings()
  // Without a person's record, it is what the start has guessed.
  const active = await activate(chosen ?? known(disObj?.lang) ?? (uuid ? 'en' : state.lang))
  if (active && chosen) void rememberOnServer(chosen)
}

/**
 * Switches the interface language, to the other one when none is given. The choice stays on this device and, when
 * asked, goes into the person's record; when that refuses it, the page goes back. An owner's record is left alone.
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

/** The language of a person's interests and content. */
export const getUserLang = (settings?: UserSettings) => settings?.disObj?.termsLang ?? state.lang
