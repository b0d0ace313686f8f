import { get, post, type RequestOptions } from '@/session/http'
import { getUUID } from '@/session/UserData'
import type { Article, ThumbsUpRecord } from '../types/Article'
import type { Lists } from './lists/state'

/** Answers nothing when the likes couldn't be loaded. */
export async function getThumbsUpData(
  options: RequestOptions = { quiet: true },
): Promise<ThumbsUpRecord[] | undefined> {
  const likes = await post<ThumbsUpRecord[] | null>('/getThumbsUpData', { uuid: getUUID() }, options)
  return likes === undefined || Array.isArray(likes) ? likes : []
}

/** Adds a like, or removes it if there is one. Answers whether the server saved it. */
export const saveThumbsUp = async (thumbsUpData: ThumbsUpRecord, findLost: RequestOptions['findLost']) =>
  (await post('/saveThumbsUp', { uuid: getUUID(), thumbsUpData }, { inPassing: true, findLost })) !== undefined

/** Suggests an article to the user's organisation. Answers whether the server took it. */
export async function suggestArticle(article: Partial<Article>): Promise<boolean> {
  const findLost = () => findSuggested(article)
  return (await post('/articleSuggestion', { article }, { inPassing: true, findLost })) !== undefined
}

/** A search for an article's address shows whether the server has the suggestion. */
async function findSuggested({ lang, Link, sid = '' }: Partial<Article>): Promise<Article | undefined> {
  if (!Link) return undefined
  const found = await post<Lists>('/loadArticleSearch', { interests: [Link], lang, sid }, { quiet: true })
  return found?.[sid]?.find(article => article.Link === Link && article.suggested)
}

/** The streams, with at most so many articles of each site. */
export const getArticlesWithLimits = (applyLimits: boolean, domain: string, limits: Record<string, number>) =>
  get<Lists>('/getArticlesWithLimits', {
    applyLimits,
    selectedDomain: domain,
    domainLimits: JSON.stringify(limits),
  })
