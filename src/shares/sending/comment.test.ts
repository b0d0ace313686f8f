/*
 * Follows a comment from a card into its editable copy and back to the stored form, and checks
 * when it counts as edited.
 */
import { beforeAll, expect, test } from 'vitest'
import type { Share } from '@/articles/types/Share'
import { allTexts, langDoc, setInitLang } from '@/session/LangService'
import { editableCopy, isEdited, storedComment } from './comment'

beforeAll(async () => {
  await setInitLang()
  await allTexts()
})

test('hashtags without a space between them are separated', () => {
  // `##three` loses its extra `#`, while `###` holds no name and stays as it is.
  const comment = 'So #one#two ##three ###\n#four costs 5$& c#'
  expect(storedComment({ auid: '1', comment })).toBe('So #one #two #three ###\n#four costs 5$& c#')
})

test('while a comment is edited, a sample stands for its link; a given comment doesn’t count as edited', () => {
  // The address must be matched as plain text: in a regular expression, `?` and `$` wouldn't stand
  // for themselves.
  const commentURL = 'https://a.example/?a=1&b=$&'
  const card: Share = { auid: '1', commentURL, comment: `Read ${commentURL}`, suggestedComments: ['Or this'] }
  const copy = editableCopy(card)
  const sample = langDoc.shareTools.commentURLPlaceholder
  expect(copy.comment).toBe(`Read ${sample}`)
  expect(storedComment(copy)).toBe('Read [commentURL]')

  // A link at the end isn't compared, so `Read` equals the given comment; an empty comment differs
  // from it.
  const edited = (comment: string) => isEdited({ ...copy, comment }, card.comment)
  expect([copy.comment!, 'Read', `Or this ${sample}`, 'Or that', ''].map(edited)).toEqual([
    false,
    false,
    false,
    true,
    true,
  ])
})
