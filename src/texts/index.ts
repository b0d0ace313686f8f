import { first as firstEN } from './en/first'
import { later as laterEN } from './en/later'
import { first as firstFR } from './fr/first'
import { later as laterFR } from './fr/later'

/** The texts that the first page waits for, and those that follow it. */
type FirstTexts = typeof firstEN
type LaterTexts = typeof laterEN

/** Every text of the product, by section and key; the English table says which there are. */
export type LanguageTable = FirstTexts & LaterTexts

/**
 * Both tables whole, for the server and for tests. A page imports this module for its types only and loads the
 * language that it shows.
 */
export const langLib: Record<'EN' | 'FR', LanguageTable> = {
  EN: { ...firstEN, ...laterEN },
  FR: { ...firstFR, ...laterFR },
}
