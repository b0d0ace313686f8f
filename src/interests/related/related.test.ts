/*
 * Runs relatedTo on one professional article from the sample server, first as it is and then as a
 * read-only copy.
 */
import { expect, test } from 'vitest'
import { getArticleArr, getArticles } from '@/articles/content/Articles'
import { loadSettings } from '@/session/UserData'
import { signInAs } from '@server/testing'
import { relatedTo } from './related'

test('an article has related ones; a read-only article has five, which are read-only as well', async () => {
  await signInAs('member')
  await loadSettings()
  await getArticles('All')
  // Content must not be empty, because the read-only search takes its interests from it.
  const article = getArticleArr('All').find(({ streamType, Content }) => streamType === 'PROF' && Content)!

  const others = (await relatedTo(article))!
  expect(others.length).toBeGreaterThan(5)
  expect(others.every(({ Link }) => Link !== article.Link)).toBe(true)

  // The flag is set on a copy, which leaves the loaded article as it was.
  const toRead = (await relatedTo({ ...article, readOnly: true }))!
  expect(toRead).toHaveLength(5)
  expect(toRead.every(({ Link, readOnly }) => readOnly && Link !== article.Link)).toBe(true)
})
