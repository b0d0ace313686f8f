/*
 * Checks how `kindOf` treats a type that isn't in its table: with a `Link` it is an article, which
 * has no title function, and otherwise a text with its own title.
 */
import { expect, test } from 'vitest'
import { kindOf } from './kinds'
import type { Notification } from './Notification'

test.each<[Partial<Notification>, boolean]>([
  [{ title: 'Three questions', body: 'It takes a minute.' }, false],
  [{ Title: 'Our new office', Link: 'https://a.example' }, true],
])('a notification of an unknown kind shows what it has: %o', (fields, hasArticle) => {
  const notification = { nid: '1', type: 'Unknown', style: 'card', ...fields }
  const kind = kindOf(notification)
  expect([!!kind.hasArticle, kind.title?.(notification)]).toEqual([hasArticle, fields.title])
})
