/*
 * Checks that violations are found wherever a review keeps them, and how they read as markup.
 */
import { expect, test } from 'vitest'
import { allTexts, setInitLang } from '@/session/LangService'
import { getViolations, getViolationsDisplay, type Reviewed } from './violations'

/**
 * Makes one piece of evidence for each word, all under the same rule.
 */
const because = (...details: string[]) => details.map(word => ({ facet: 'Promises', details: word }))
const link = { type: 'HYPERLINK', evidences: because('first job') }
/**
 * Seven words, two more than the brief list shows.
 */
const comment = { type: 'MESSAGE', evidences: because('a', 'b', 'c', 'd', 'e', 'f', 'g') }

// In the second row the later "HYPERLINK" is dropped and the empty review adds nothing. In the
// third, `violations: null` makes way for `message.violation`.
test.each<[string, Reviewed, unknown[]]>([
  ['nothing reviewed', {}, []],
  [
    'a list for each job: the first of each type counts',
    { compliance: [[{ violations: [link] }], [{ violations: [{ type: 'HYPERLINK' }, comment] }, {}]] },
    [link, comment],
  ],
  [
    'one list, with the violations in either place',
    { compliance: [{ violations: null, message: { violation: [comment] } }, { violations: [link] }] },
    [comment, link],
  ],
])('%s', (_, reviewed, violations) => expect(getViolations(reviewed)).toEqual(violations))

test('violations read as lists, in brief with five words at most, and show markup as it was typed', async () => {
  await setInitLang()
  await allTexts()
  const items = (brief: boolean) => getViolationsDisplay([comment], brief).html.match(/<li>/g)
  expect([items(false)?.length, items(true)?.length]).toEqual([7, 5])

  const policy = { facet: 'Compliance Policy', details: 'Unavailable' }
  const { html } = getViolationsDisplay([{ type: 'HYPERLINK', evidences: [policy, ...because('<b>&')] }])
  // "Unavailable" goes through `langDoc`, while "Promises" stays as it is. The typed `<b>&` comes
  // out escaped, so it can't become an element.
  expect(html).toBe('Article: <ul><li>Compliance Policy (Unavailable)</li><li>Promises (&lt;b&gt;&amp;)</li></ul>')
})
