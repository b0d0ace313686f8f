import type { ArticleMeta, SuggestedQuote } from '../../../src/articles/content/lookups'
import type { Article } from '../../../src/articles/types/Article'
import type { AICommentPreference } from '../../../src/session/types/AICommentPreference'
import { writeComments } from '../../sample/articles/comments'
import { textOf } from '../../sample/articles/library'
import { area } from '../../world'
import { libraryFor } from './articles'
import { shortLinks } from './pages'

/** What is known of an address: the article behind it, whether it may be posted, what one could say about it. */
export const links = area()

const blockedSites = ['blocked.example']
export const isBlockedSite = (address: string) => blockedSites.some(site => address.includes(site))

// Articles by their links.

/** An article by its address, with or without the address of this server. */
const byAddress = (articles: Article[], address = '') =>
  articles.find(({ Link = '' }) => Link === address || Link.endsWith(`/read/${address.replace(/^https?:\/\//, '')}`))

links.post('/getClientArticleForATSLink', async c => {
  const { link, artid } = await c.req.json<{ link?: string; artid?: string }>()
  const kept = libraryFor(c).filter(article => article.artid)
  return c.json((artid && kept.find(article => article.artid === artid)) || (link && byAddress(kept, link)) || null)
})

links.post('/getShareBySURLForTopArticles', async c => {
  const { sURL, artid } = await c.req.json<{ sURL: string; artid?: string }>()
  const share = shortLinks(c).get(sURL)
  const id = artid ?? share?.artid ?? sURL
  const articles = libraryFor(c)
  return c.json(articles.find(article => article.artid === id) ?? byAddress(articles, share?.Link) ?? null)
})

// Links that somebody wants to post.

links.post('/checkIfLinkIsBlocklisted', async c => c.json(isBlockedSite((await c.req.json<{ msg: string }>()).msg)))

/** Pages that can't simply be taken over. */
const difficult: Record<string, ArticleMeta> = {
  'casino.example': { blocklistedTerm: 'casino' },
  'slow.example': { retry: true },
  'fake.example': { key: 'fake link' },
}

links.post('/getArticleMeta', async c => {
  const { msg: address } = await c.req.json<{ msg: string }>()
  const known = byAddress(libraryFor(c), address)
  if (known) return c.json(known)

  const { hostname, pathname } = new URL(/^https?:/.test(address) ? address : `https://${address}`)
  if (difficult[hostname]) return c.json(difficult[hostname])
  const words =
    decodeURIComponent(pathname)
      .match(/[\p{L}\d]+/gu)
      ?.join(' ') || hostname
  return c.json({
    Title: words[0]!.toUpperCase() + words.slice(1),
    Link: address,
    Domain: hostname,
    CreatedOn: new Date().toISOString(),
    Description: '',
    Image: `${new URL(c.req.url).origin}/pictures/article/${encodeURIComponent(words)}.svg`,
    Content: '',
    lang: 'en',
  } satisfies ArticleMeta)
})

// Comments to start from.

links.post('/getArticleQuotes', async c => {
  const { url, lang, terms, hasChatGPT, commentPref } = await c.req.json<{
    url: string
    lang: string
    terms: string[]
    hasChatGPT: boolean
    commentPref: AICommentPreference | null
  }>()
  const article = byAddress(libraryFor(c), url)
  if (hasChatGPT && !article) return c.json({ key: 'No choices in response' })

  const tags = terms.map(term => term.replace(/[^\p{L}\d]+/gu, '')).filter(Boolean)
  const hashtags = hasChatGPT && commentPref?.hashtag !== 'little' ? [] : tags.slice(0, 2)
  const quotes = hasChatGPT ? writeComments(article!, lang, commentPref) : article ? quotesFrom(article) : []
  return c.json({
    items: quotes.map(quote => ({ quote, hashtags, responseId: crypto.randomUUID() })) satisfies SuggestedQuote[],
  })
})

/** The first sentences of its paragraphs. */
const quotesFrom = (article: Article) =>
  [article.Description ?? '', ...textOf(article)].flatMap(text => text.match(/^.+?[.?!](?= |$)/)?.[0] ?? [])

links.post('/articleQuotesFeedback', c => c.json({}))
