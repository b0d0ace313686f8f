import { root } from '../root'
import type { ContentLanguage } from '../types/UserSettings'
import { user } from './state'

const tools = () => user.settings.entTools

export const isEnterpriseCompliance = () => root.enterprise && tools()?.compliance === true

export const checkFeedsAllowed = () => !root.enterprise || !!tools()?.rss
export const showCustomSearch = () => !root.enterprise || !!tools()?.search
export const showNotificationHistory = () => !tools() || !!tools()?.allowNotifications
export const showImageUpload = () => tools()?.imgOnly !== false
export const showBrevano = () => !!tools()?.allowBrevanoStreams

/** The user follows a stream that searches by interests. */
export const hasOneSolrSearchOn = () =>
  Object.values(user.settings.artStreams ?? {}).some(
    stream => (stream.type === 'PERS' || stream.type === 'PROF') && stream.checked,
  )

/** Whether the user can choose the interface language, with `login` on the sign-in screen. */
export const showLangSel = (login = false) =>
  !!user.settings.langSelArr?.includes('fr') && (!login || !!user.settings.langSelLogin)

const languageTitles: [ContentLanguage, string][] = [
  ['en', 'English'],
  ['fr', 'Français'],
  ['es', 'Español'],
  ['it', 'Italiano'],
  ['pt', 'Português'],
  ['de', 'Deutsch'],
]

/** In the language itself. */
export const languageName = (code: string) => languageTitles.find(([type]) => type === code)?.[1] ?? 'English'

/** The languages in which the user reads content. */
export const getUserLanguages = () =>
  languageTitles.filter(([type]) => user.settings.langs?.[type]).map(([type, title]) => ({ type, title }))
