import { get, post } from '@/session/http'
import { postAndLook } from '@/session/postAndLook'
import { getUUID } from '@/session/UserData'
import type { Article, ThumbsUpRecord } from '../types/Article'
import type { Lists } from './lists/state'

/** Answers nothing when the likes couldn't be loaded. */
export async function getThumbsUpData(): Promise<ThumbsUpRecord[] | undefined> {
  const likes = await post<ThumbsUpRecord[]>('/getThumbsUpData', { uuid: getUUID() }, { quiet: true })
  return Array.isArray(likes) ? likes : undefined
}

/**
 * Adds a like, or removes it if there is one. After a lost answer, `isThere` looks whether that has happened. Answers
 * whether it has.
 */
export const saveThumbsUp = (thumbsUpData: ThumbsUpRecord, isThere: () => Promise<boolean>) =>
  postAndLook('/saveThumbsUp', { body: { uuid: getUUID(), thumbsUpData }, isThere })

/** Suggests an article to the user's organisation. Answers whether the server took it. */
export const suggestArticle = (article: Partial<Article>) =>
  postAndLook('/articleSuggestion', { body: { article }, isThere: () => isSuggested(article) })

/** A search for the article's address shows the mark that the server keeps. */
async function isSuggested({ lang, Link, sid = '' }: Partial<Article>): Promise<boolean | undefined> {
  if (!Link) return undefined
  const query = { interests: [Link], lang, sid }
  const found = await post<Record<string, Article[]>>('/loadArticleSearch', query, { quiet: true })
  return found?.[sid]?.some(article => article.Link === Link && article.suggested)
}

/** The streams, with at most so many articles of each site. */
export const getArticlesWithLimits = (applyLimits: boolean, domain: string, limits: Record<string, number>) =>
  get<Lists>('/getArticlesWithLimits', {
    applyLimits,
    selectedDomain: domain,
    domainLimits: JSON.stringify(limits),
  })
