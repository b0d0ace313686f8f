import { langLib } from '@/texts'
import type { Call } from './world'

/** The texts with which the service itself speaks, in the language that the request names or the account reads. */
export const textsFor = (c: Call, lang = c.req.query('lang') ?? c.get('account')?.settings.disObj?.lang) =>
  langLib[lang === 'fr' ? 'FR' : 'EN']
