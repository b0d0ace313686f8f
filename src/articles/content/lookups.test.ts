/*
 * Runs the lookups against the test server as a signed-in member: the article behind a link, the
 * preview of a page and suggested comments. Settings are loaded before each test because found
 * articles get their permissions from them.
 */
import { beforeEach, expect, test } from 'vitest'
import { loadSettings } from '@/session/UserData'
import { signInAs } from '@server/testing'
import { getArticles } from './Articles'
import {
  checkIfLinkIsBlocklisted,
  getArticleMeta,
  getArticleQuotes,
  getClientArticleForATSLink,
  getShareBySURLForTopArticles,
} from './lookups'

beforeEach(async () => {
  await signInAs('member')
  await loadSettings()
})

test('a link finds an article that no stream shows, by its address, its id or a short link', async () => {
  const old = (await getClientArticleForATSLink(undefined, 'northlight-how-we-answer-the-phone'))!
  expect(old.Title).toBe('How we answer the phone')
  expect(await getClientArticleForATSLink(old.Link)).toEqual(old)
  expect((await getShareBySURLForTopArticles('northlight-news-of-another-organisation'))?.cid).toBe('c-elsewhere')
  expect(await getClientArticleForATSLink('https://nowhere.example')).toBeUndefined()
})

// A forbidden term on a page doesn't make its address blocklisted, so the first check is false
// even for the casino row. Each row names just the fields that matter, as toMatchObject ignores
// the others.
test.each([
  ['harborpost.example/the-real-cost-of-moving-abroad', { Domain: 'harborpost.example' }],
  ['https://www.somewhere.example/a-quiet-week', { Title: 'A quiet week', Domain: 'www.somewhere.example' }],
  ['casino.example/win', { blocklistedTerm: 'casino' }],
  ['slow.example', { retry: true }],
])('the preview of %s', async (address, meta) => {
  expect(await checkIfLinkIsBlocklisted(address)).toBe(false)
  expect(await getArticleMeta(address)).toMatchObject(meta)
})

test('suggested comments are sentences of the article, or written in the user’s style', async () => {
  const article = (await getArticles('s-prof-fr'))!.articles[0]!
  const quotes = await getArticleQuotes(article, false)
  expect(article.Description).toContain(quotes?.items?.[0]?.quote)
  const written = await getArticleQuotes(article, true, { personality: 'prof', hashtag: 'little', length: 'med' })
  expect(written?.items?.[0]?.hashtags).not.toHaveLength(0)
  // An answer with only a `key` is still a record, so it is passed on instead of becoming
  // undefined.
  expect(await getArticleQuotes({ ...article, Link: 'https://nowhere.example' }, true)).toMatchObject({
    key: 'No choices in response',
  })
  // Without a Link the function returns before it asks the server.
  expect(await getArticleQuotes({ auid: 'comment' }, true)).toBeUndefined()
})
