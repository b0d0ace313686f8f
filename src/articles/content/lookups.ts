import { isRecord, post, type RequestOptions } from '@/session/http'
import type { AICommentPreference } from '@/session/types/AICommentPreference'
import type { Article, ServerDate } from '../types/Article'
import type { SuggestedQuote } from '../types/Share'
import { getArticlePermissions } from './permissions'

// The article behind a link.

async function findArticle(
  path: string,
  by: Record<string, string | undefined>,
  options?: RequestOptions,
): Promise<Article | undefined> {
  const article = await post<Article | null>(path, by, options)
  return isRecord(article) && Object.keys(article).length ? getArticlePermissions(article, true) : undefined
}

/** Finds the article of a share by the id of its short link. */
export const getShareBySURLForTopArticles = async (sURL?: string, artid?: string) =>
  sURL ? findArticle('/getShareBySURLForTopArticles', { sURL, artid }) : undefined

/** Finds an article of the organisation by its address or id. */
export const getClientArticleForATSLink = async (link?: string, artid?: string, options?: RequestOptions) =>
  link || artid ? findArticle('/getClientArticleForATSLink', { link, artid }, options) : undefined

// A link that the user wants to post.

export interface ArticleMeta {
  Title?: string | string[]
  Link?: string
  Domain?: string
  CreatedOn?: ServerDate
  Description?: string
  Image?: string
  videoUrl?: string
  /** Terms, separated by commas. */
  Content?: string
  lang?: string
  /** A word on the page that the organisation has forbidden. */
  blocklistedTerm?: string
  /** The page couldn't be read. */
  retry?: boolean
  key?: 'fake link' | (string & {})
  topTerms?: ArticleTerm[]
  terms?: ArticleTerm[]
}

/** What a page is about. */
export interface ArticleTerm {
  text: string
  /** A decimal number. */
  score: string
}

/** Answers nothing when that can't be found out. */
export async function checkIfLinkIsBlocklisted(url: string): Promise<boolean | undefined> {
  const blocked = await post<unknown>('/checkIfLinkIsBlocklisted', { msg: url })
  return blocked === undefined ? undefined : !!blocked
}

export const getArticleMeta = (url: string, options?: RequestOptions) =>
  post<ArticleMeta>('/getArticleMeta', { msg: url }, options)

// Comments to choose from.

export interface Quotes {
  items?: SuggestedQuote[]
  key?: 'No choices in response' | (string & {})
}

/** Sentences from an article; with `generate`, new comments on it in the style that the user prefers. */
export async function getArticleQuotes(
  { Link, lang = 'en', Content }: Article,
  generate: boolean,
  preference?: Partial<AICommentPreference>,
  options?: RequestOptions,
): Promise<Quotes | undefined> {
  if (!Link) return undefined
  const wanted = {
    url: Link,
    lang,
    terms: Content ? Content.split(',') : [],
    hasChatGPT: generate,
    commentPref: preference && Object.keys(preference).length ? preference : null,
  }
  const quotes = await post<Quotes>('/getArticleQuotes', wanted, options)
  return isRecord(quotes) ? quotes : undefined
}

/** 1: the user took the comment, 0: asked for another. */
export const articleQuotesFeedback = (id: string, score: 0 | 1) => post('/articleQuotesFeedback', { id, score })

// Documents.

/** How readers read a shared document; times in seconds. */
export interface PdfPerformance {
  avgViewTime?: number
  totalTimePerPage: number[]
  numViewPerPage: number[]
  avgTimePerPage: number[]
}

export interface PdfPreview {
  pdfClientId: string
  /** In Base64. */
  buffer: string
  Link: string
}

export const getPdfPerformance = (cid: string | undefined, link: string, sURL: string | undefined) =>
  post<PdfPerformance>('/getPdfPerformance', { cid, link, sURL })
export const getPdfPreview = (url: string) => post<PdfPreview>('/getPdfPreview', { url })

/** Posts the older articles of an auto-post stream as well. */
export const autopostOldArticles = (sid: string) => post(`/autopostOldArticles?sid=${encodeURIComponent(sid)}`)
