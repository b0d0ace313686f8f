/*
 * Checks the pure text functions behind the suggestions, with tables of texts in which a mark
 * shows the caret.
 */
import { expect, test } from 'vitest'
import { isSearchable, nameAt, tagsFor, wordAt } from './typed'

/** "|" stands for the caret. */
const typed = (text: string): [string, number] => [text.replace('|', ''), text.indexOf('|')]

test.each([
  ['|', '', 0],
  ['Read #lea|', '#lea', 5],
  ['Read #lea|der now', '#leader', 5],
  ['One\n\n#lea|\nTwo', '#lea', 5],
  ['Read | now', '', 5],
])('%j has the word %j at its caret', (text, word, start) => {
  expect(wordAt(...typed(text))).toEqual({ word, start, end: start + word.length })
})

// Containing is case-sensitive, but leaving out the word itself is not: "#lead" gets neither
// "#Leadership" nor "#lead".
test.each([
  ['#', '#leadership #Leadership #lead'],
  ['#Lead', '#Leadership'],
  ['#lead', '#leadership'],
  ['@', '@leader'],
  ['lead', ''],
  ['', ''],
])('%j may become %j', (word, offered) => {
  expect(tagsFor(word, ['#leadership', '#Leadership', '#lead', '@leader']).join(' ')).toBe(offered)
})

// Plain names need three characters, those with a space, dot, hyphen or backtick six. "J. Doe" has
// six but is refused for two such characters in a row. A second space or a line break ends the
// name.
test.each([
  ['@Jo|', 'Jo', false],
  ['With @Joe|', 'Joe', true],
  ['(@Jo-Ann|', 'Jo-Ann', true],
  ['@Jane Doe| says', 'Jane Doe', true],
  ['@J. Doe|', 'J. Doe', false],
  ['@J.-Doe|', 'J.-Doe', false],
  ['@Jo D|', 'Jo D', false],
  ['@Jane |', 'Jane ', false],
  ['@Ann @Joe|', 'Joe', true],
  ['@Jane Mary Doe|', undefined, false],
  ['@Jane\nDoe|', undefined, false],
  ['Jane|', undefined, false],
])('%j names %j: searched %s', (text, name, searched) => {
  expect(nameAt(...typed(text))).toBe(name)
  expect(isSearchable(name ?? '')).toBe(searched)
})
