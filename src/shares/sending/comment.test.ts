import { beforeAll, expect, test } from 'vitest'
import type { Share } from '@/articles/types/Share'
import { allTexts, langDoc, setInitLang } from '@/session/LangService'
import { editableCopy, isEdited, storedComment } from './comment'

beforeAll(async () => {
  await setInitLang()
  await allTexts()
})

test('hashtags that are glued together are sent apart', () => {
  const comment = 'So #one#two ##three ###\n#four costs 5$& c#'
  expect(storedComment({ auid: '1', comment })).toBe('So #one #two #three ###\n#four costs 5$& c#')
})

test('the link of a comment shows as a sample while it is edited, and as it was doesn’t count as edited', () => {
  const commentURL = 'https://a.example/?a=1&b=$&'
  const card: Share = { auid: '1', commentURL, comment: `Read ${commentURL}`, suggestedComments: ['Or this'] }
  const copy = editableCopy(card)
  const sample = langDoc.shareTools.commentURLPlaceholder
  expect(copy.comment).toBe(`Read ${sample}`)
  expect(storedComment(copy)).toBe('Read [commentURL]')

  const edited = (comment: string) => isEdited({ ...copy, comment }, card.comment)
  expect([copy.comment!, 'Read', `Or this ${sample}`, 'Or that', ''].map(edited)).toEqual([
    false,
    false,
    false,
    true,
    true,
  ])
})
