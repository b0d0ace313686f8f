import type { Article, ServerDate } from '@/articles/types/Article'
import type { ContentLanguage } from '@/session/types/UserSettings'

/** Something that a contact is interested in. */
export type ContactTerm = [text: string, weight: number, flag: number]

export type InterestKind = 'professional' | 'personal'
export type ContactInterests = Record<InterestKind, ContactTerm[]>

/** Interests by language, and those that the service has found since, with their weights. */
export type ContactTerms = Partial<Record<ContentLanguage, ContactInterests>> & {
  newTerms?: Partial<Record<ContentLanguage, Partial<Record<InterestKind, Record<string, number>>>>>
}

/** Somebody for whom a person looks for articles. */
export interface EngageContact {
  _id: string
  /** The address of their profile or their name on X; in a list of pages to compose from, the page. */
  source: string
  /** LinkedIn or its Sales Navigator, e-mail, the web, X. */
  from?: 'LI' | 'LISN' | 'GM' | 'WEB' | 'TW'
  contactType?: string
  terms: ContactTerms
  /** Just added: their interests are the first thing to see. */
  loadFromAppAdd?: boolean
}

/** An article that a contact was sent. */
export interface ContactHistoryEntry {
  sURL: string
  share: Pick<Article, 'Title' | 'Domain' | 'CreatedOn' | 'Image' | 'Link'>
  postDateTime: ServerDate
  /** When its link was followed, the first time first. */
  hitCountArr?: { date: ServerDate }[]
}

/** What the page that the plug-in was opened on tells, as the plug-in's page hands it over. */
export interface PluginContact {
  /** Nobody is signed in. */
  showLogin?: boolean
  data?: ContactTerms & { cguid?: string; cType?: string; errorMsg?: string }
  articles?: Article[]
}

/** Which articles are wanted. */
export interface ContactSearch {
  type: 'PROF' | 'PERS'
  contactLang: ContentLanguage
  /** Days back, as a text. */
  since: string
}
