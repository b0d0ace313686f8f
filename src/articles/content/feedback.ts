import { get, post } from '@/session/http'
import { getUUID } from '@/session/UserData'
import type { Article, ThumbsUpRecord } from '../types/Article'
import type { Lists } from './lists/state'

/** Answers nothing when the likes couldn't be loaded. */
export async function getThumbsUpData(): Promise<ThumbsUpRecord[] | undefined> {
  const likes = await post<ThumbsUpRecord[]>('/getThumbsUpData', { uuid: getUUID() }, { quiet: true })
  return Array.isArray(likes) ? likes : undefined
}

/** Adds a like, or removes it if there is one. Answers whether the server saved it. */
export const saveThumbsUp = async (thumbsUpData: ThumbsUpRecord) =>
  (await post('/saveThumbsUp', { uuid: getUUID(), thumbsUpData }, { inPassing: true })) !== undefined

/** Suggests an article to the user's organisation. Answers whether the server took it. */
export const suggestArticle = async (article: Partial<Article>) =>
  (await post('/articleSuggestion', { article }, { inPassing: true })) !== undefined

/** The streams, with at most so many articles of each site. */
export const getArticlesWithLimits = (applyLimits: boolean, domain: string, limits: Record<string, number>) =>
  get<Lists>('/getArticlesWithLimits', {
    applyLimits,
    selectedDomain: domain,
    domainLimits: JSON.stringify(limits),
  })
