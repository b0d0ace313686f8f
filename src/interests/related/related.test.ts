import { expect, test } from 'vitest'
import { getArticleArr, getArticles } from '@/articles/content/Articles'
import { loadSettings } from '@/session/UserData'
import { signInAs } from '@server/testing'
import { relatedTo } from './related'

test('an article leads to others about its subject; one that is only for reading, to five to read', async () => {
  await signInAs('member')
  await loadSettings()
  await getArticles('All')
  const article = getArticleArr('All').find(({ streamType, Content }) => streamType === 'PROF' && Content)!

  const others = (await relatedTo(article))!
  expect(others.length).toBeGreaterThan(5)
  expect(others.every(({ Link }) => Link !== article.Link)).toBe(true)

  const toRead = (await relatedTo({ ...article, readOnly: true }))!
  expect(toRead).toHaveLength(5)
  expect(toRead.every(({ Link, readOnly }) => readOnly && Link !== article.Link)).toBe(true)
})
