import { get, post } from '@/session/http'
import { getUUID } from '@/session/UserData'
import type { Article, ThumbsUpRecord } from '../types/Article'
import type { Lists } from './lists/state'

/** The articles that the person likes; nothing when the list didn't arrive. */
export async function getThumbsUpData(): Promise<ThumbsUpRecord[] | undefined> {
  const likes = await post<ThumbsUpRecord[]>('/getThumbsUpData', { uuid: getUUID() }, { quiet: true })
  return Array.isArray(likes) ? likes : undefined
}

/** Gives a like, or takes it back. Says whether the server took it. */
export const saveThumbsUp = async (thumbsUpData: ThumbsUpRecord) =>
  (await post('/saveThumbsUp', { uuid: getUUID(), thumbsUpData }, { inPassing: true })) !== undefined

/** Suggests an article to the person's organisation. Says whether the server took it. */
export const suggestArticle = async (article: Partial<Article>) =>
  (await post('/articleSuggestion', { article }, { inPassing: true })) !== undefined

/** The streams with no more of a site's articles than these limits allow. */
export const getArticlesWithLimits = (applyLimits: boolean, domain: string, limits: Record<string, number>) =>
  get<Lists>('/getArticlesWithLimits', {
    applyLimits,
    selectedDomain: domain,
    domainLimits: JSON.stringify(limits),
  })
