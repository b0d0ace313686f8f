/*
 * Looks up what is known about a link: an article of the library, a share or a colleague's post
 * behind a short link, or details made up for another page. Library articles go through
 * `answerArticle`, which adds the state of the user's share, except in `/getArticleMeta`, which
 * returns them as they are. For other pages nothing is fetched: the answer comes from the tables
 * of sample sites and the words of the address.
 */
import { URL } from 'node:url'
import type { ArticleMeta } from '@/articles/content/lookups'
import type { Article } from '@/articles/types/Article'
import * as is from '../../is'
import { bodyOf, unreadable } from '../../request'
import { colleaguePost } from '../../sample/shares/colleagues'
import { area, originOf, type Call } from '../../world'
import { shareBehindLink } from '../shares/store'
import { withShareState } from './articles'
import { libraryFor } from './library'

/** Articles by their links, and what is known about other links. */
export const links = area()

const blockedSites = ['blocked.example']
/**
 * Looks for the name anywhere in the text, so it also covers subdomains, addresses without a
 * scheme, and a blocked name inside a query.
 */
export const isBlockedSite = (address: string) => blockedSites.some(site => address.includes(site))

// Articles by their links.

/** Finds an article by its original address, or by its address on this server. */
export const articleAt = (articles: Article[], address: string | undefined) =>
  address
    ? articles.find(
        ({ Link = '' }) => Link === address || Link.endsWith(`/read/${address.replace(/^https?:\/\//i, '')}`),
      )
    : undefined

/**
 * The client gets null, not an error, when there is no article.
 */
const answerArticle = (c: Call, article: Article | undefined) => c.json(article ? withShareState(c)(article) : null)

links.post('/getClientArticleForATSLink', async c => {
  const { link, artid } = await bodyOf(c, { link: is.optional(is.text), artid: is.optional(is.text) })
  // Since every article kept here has an `artid`, a request without one matches nothing by id and
  // goes on to the link.
  const kept = libraryFor(c).filter(article => article.artid)
  return answerArticle(c, kept.find(article => article.artid === artid) ?? articleAt(kept, link))
})

links.post('/getShareBySURLForTopArticles', async c => {
  const { sURL, artid } = await bodyOf(c, { sURL: is.text, artid: is.optional(is.text) })
  const share = shareBehindLink(c, sURL)?.share
  // The last resort treats `sURL` itself as an article's id. If no id fits, the share's own link
  // is tried, and after that the posts of colleagues.
  const id = artid ?? share?.artid ?? sURL
  const articles = libraryFor(c)
  const article = articles.find(article => article.artid === id) ?? articleAt(articles, share?.Link)
  return answerArticle(c, article ?? colleaguePost(originOf(c), sURL))
})

// Links that the user wants to post.

export const isUnsafeLink = (address: string) =>
  isBlockedSite(address) || (URL.canParse(address) && difficultSites[new URL(address).hostname]?.key === 'fake link')

links.post('/checkIfLinkIsBlocklisted', async c => c.json(isBlockedSite((await bodyOf(c, { msg: is.text })).msg)))

/** Sites whose pages can't be read in the usual way. */
const difficultSites: Record<string, ArticleMeta> = {
  'casino.example': { blocklistedTerm: 'casino' },
  'slow.example': { retry: true },
  'fake.example': { key: 'fake link' },
  'untitled.example': {},
  'paper.example': { Link: 'https://paper.example/report.pdf' },
}

/** What some sites add to their pages. */
const extraMeta = (origin: string): Record<string, ArticleMeta> => ({
  'titles.example': { Title: ['The first of two titles', 'The second'] },
  'picture.example': { Image: 'no address of a picture' },
  'video.example': { videoUrl: `${origin}/media/head-of-advice.mp4` },
})

links.post('/getArticleMeta', async c => {
  const { msg: address } = await bodyOf(c, { msg: is.text })
  const known = articleAt(libraryFor(c), address)
  if (known) return c.json(known)

  const complete = /^https?:/i.test(address) ? address : `https://${address}`
  if (!URL.canParse(complete)) throw unreadable('This isn’t the address of a page.')
  const { hostname, pathname } = new URL(complete)
  if (difficultSites[hostname]) return c.json(difficultSites[hostname])
  const origin = originOf(c)
  // `/tax-news/caf%C3%A9` becomes “tax news café”. Neighbouring codes are decoded together,
  // because a letter like é takes two bytes. A path without letters or digits, such as `/`, leaves
  // the host name, so `words` isn't empty when its first letter is capitalised below.
  const words =
    pathname
      .replace(/(%[\da-f]{2})+/gi, code => Buffer.from(code.replaceAll('%', ''), 'hex').toString())
      .match(/[\p{L}\d]+/gu)
      ?.join(' ') || hostname
  // The site's extras come last in this object, so that they replace the made-up title or picture.
  return c.json({
    Title: words[0]!.toUpperCase() + words.slice(1),
    Link: address,
    Domain: hostname,
    CreatedOn: new Date().toISOString(),
    Description: '',
    Image: `${origin}/pictures/article/${encodeURIComponent(words)}.svg`,
    Content: '',
    lang: 'en',
    ...extraMeta(origin)[hostname],
  } satisfies ArticleMeta)
})
