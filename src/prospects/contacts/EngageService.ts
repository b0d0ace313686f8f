import { getArticlePermissions } from '@/articles/content/permissions'
import type { Article } from '@/articles/types/Article'
import { get, post } from '@/session/http'
import type { ContactHistoryEntry, ContactSearch, ContactTerms, EngageContact } from './records'

/** The person's contacts, the newest last; with `shareURL` the pages that the plug-in has handed over to be shared. */
export const getContacts = (shareURL = false) =>
  get<EngageContact[]>('/getContacts', { shareURL: shareURL ? 't' : null })

/** Finds out what somebody is interested in, by the address of a profile or a name on X, and adds them to the list. */
export const findContact = (link: string) => post<EngageContact | { errMsg: string }>('/findContact', { msg: link })

/** Says whether the server has agreed. */
export const deleteContact = async (id: string) => (await get('/deleteContact', { id })) !== undefined

export const getContactHistory = (id: string) => get<ContactHistoryEntry[]>('/getContactHistory', { id })

export async function getContactArticles(search: ContactSearch, terms: ContactTerms, id: string) {
  const articles = await post<Article[]>('/getArticlesForContact', { id, terms: { ...terms, ...search } })
  return articles && getArticlePermissions(articles)
}
