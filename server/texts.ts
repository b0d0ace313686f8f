import { langLib } from '@/texts'
import type { Call } from './world'

/** The texts in the language that the request names, else in the language of the account. */
export const textsFor = (c: Call, lang = c.req.query('lang') ?? c.get('account')?.settings.disObj?.lang) =>
  langLib[lang === 'fr' ? 'FR' : 'EN']
