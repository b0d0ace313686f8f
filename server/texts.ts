import type { InterfaceLanguage } from '@/session/types/DisObj'
import { langLib } from '@/texts'
import { languageOf } from './sample/person'
import type { Call } from './world'

/** The language that the request names, else that of the account. */
export function requestedLanguage(c: Call, named = c.req.query('lang')): InterfaceLanguage {
  if (named === undefined) return languageOf(c.get('account'))
  return named === 'fr' ? 'fr' : 'en'
}

/** The texts in the requested language. */
export const textsFor = (c: Call, named?: string) => langLib[requestedLanguage(c, named) === 'fr' ? 'FR' : 'EN']
