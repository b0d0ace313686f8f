import { first as firstEN } from './en/first'
import { later as laterEN } from './en/later'
import { first as firstFR } from './fr/first'
import { later as laterFR } from './fr/later'

type FirstTexts = typeof firstEN
type LaterTexts = typeof laterEN

/** Every text, by section and key. The English table defines which there are. */
export type LanguageTable = FirstTexts & LaterTexts

/** For the server and the tests. Pages import only the types from here, and load the language that they show. */
export const langLib: Record<'EN' | 'FR', LanguageTable> = {
  EN: { ...firstEN, ...laterEN },
  FR: { ...firstFR, ...laterFR },
}
