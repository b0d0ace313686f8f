import type { Article, ServerDate } from '@/articles/types/Article'
import type { ContentLanguage } from '@/session/types/UserSettings'

export type ContactTerm = [text: string, weight: number, flag: number]

export type InterestKind = 'professional' | 'personal'
export type ContactInterests = Record<InterestKind, ContactTerm[]>

/** Interests by language. `newTerms` has those that the server found since, with their weights. */
export type ContactTerms = Partial<Record<ContentLanguage, ContactInterests>> & {
  newTerms?: Partial<Record<ContentLanguage, Partial<Record<InterestKind, Record<string, number>>>>>
}

/** A contact that the user finds articles for. */
export interface EngageContact {
  _id: string
  /** The address of their profile or their name on X; in a list of pages to compose from, the page. */
  source: string
  /** LinkedIn, its Sales Navigator, e-mail, the web, or X. */
  from?: 'LI' | 'LISN' | 'GM' | 'WEB' | 'TW'
  contactType?: string
  terms: ContactTerms
  /** Just added: the page opens with their interests shown. */
  loadFromAppAdd?: boolean
}

export interface ContactHistoryEntry {
  sURL: string
  share: Pick<Article, 'Title' | 'Domain' | 'CreatedOn' | 'Image' | 'Link'>
  postDateTime: ServerDate
  /** When the contact opened the link, the earliest first. */
  hitCountArr?: { date: ServerDate }[]
}

/** What the plug-in found on the page where the user opened it. */
export interface PluginContact {
  /** The user isn't signed in. */
  showLogin?: boolean
  data?: ContactTerms & { cguid?: string; cType?: string; errorMsg?: string }
  articles?: Article[]
}

export interface ContactSearch {
  type: 'PROF' | 'PERS'
  contactLang: ContentLanguage
  /** A number of days. */
  since: string
}
