import { getArticlePermissions } from '@/articles/content/permissions'
import type { Article } from '@/articles/types/Article'
import { notTwice } from '@/platform/notTwice'
import { upToDate } from '@/session/changes'
import { get, post, type RequestOptions } from '@/session/http'
import { contactName } from './contactName'
import type { ContactHistoryEntry, ContactSearch, ContactTerms, EngageContact } from './records'

/** The user's contacts, the newest last; with `shareURL`, the pages that the plug-in sent to be shared. */
export const getContacts = (shareURL = false, options?: RequestOptions) =>
  upToDate(() => get<EngageContact[]>('/getContacts', { shareURL: shareURL ? 't' : null }, options))

/** The cards of a list ask at the same time. */
const contactsOnce = notTwice(() => getContacts(false, { quiet: true }))

export async function nameOfContact(id: string): Promise<string | undefined> {
  const contact = (await contactsOnce())?.find(({ _id }) => _id === id)
  return contact && contactName(contact.source)
}

/** Adds a contact, by the address of a profile or a name on X, and finds out their interests. */
export const findContact = (link: string) =>
  post<EngageContact | { errMsg: string }>(
    '/findContact',
    { msg: link },
    {
      inPassing: true,
      wantsRecord: true,
      findLost: async () => (await getContacts(false, { quiet: true }))?.find(({ source }) => source === link),
    },
  )

/** Answers whether the server deleted them. */
export async function deleteContact(id: string): Promise<boolean> {
  const findLost = async () => (await getContacts(false, { quiet: true }))?.every(({ _id }) => _id !== id) || undefined
  return (await get('/deleteContact', { id }, { inPassing: true, findLost })) !== undefined
}

export const getContactHistory = (id: string) => get<ContactHistoryEntry[]>('/getContactHistory', { id })

export async function getContactArticles(search: ContactSearch, terms: ContactTerms, id: string) {
  const articles = await post<Article[]>('/getArticlesForContact', { id, terms: { ...terms, ...search } })
  return articles && getArticlePermissions(articles)
}
