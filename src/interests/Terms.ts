import { get, post, send } from '@/session/http'
import { getUserLang } from '@/session/LangService'
import { currentlyDelegating, user } from '@/session/UserData'
import { termsKey } from './termsKey'

/**
 * One interest: `rank` tells how much it counts when content is chosen, `weight` (0.01 to 1) how much of it the person
 * wants to see.
 */
export type InterestTerm = [text: string, rank: number, weight: number]

/**
 * A person's lists under their keys: "PROF" and "PERS" for English, "PROF_fr" and the like for other languages. Entries
 * of former years have no weight.
 */
export type TermLists = Partial<Record<string, (InterestTerm | [text: string, rank: number])[]>>

/** A stream or a group of streams that is searched. */
export interface SearchScope {
  sid: string
  lang: string
  type: string
}

export const professionalStreams = () =>
  Object.values(user.settings.artStreams ?? {}).filter(({ type }) => type === 'PROF')

const followsIn = (lang: string) => professionalStreams().some(stream => stream.lang === lang)

/** An account owner's interests keep the owner's language, whatever their delegate reads. */
function contentLanguage() {
  const { termsLang, lang } = user.settings.disObj ?? {}
  return currentlyDelegating() ? (termsLang ?? lang ?? 'en') : getUserLang(user.settings)
}

/** Whether a stream follows interests in the language of the person's content. */
export const followsInterests = () => followsIn(contentLanguage())

/** The language of the professional interests: that of the person's content where a stream follows them, else English. */
export function professionalLanguage() {
  const lang = contentLanguage()
  return followsIn(lang) ? lang : 'en'
}

/** Under which key the server keeps them. */
export const professionalKey = () => termsKey({ type: 'PROF', lang: professionalLanguage() })

const USUAL_WEIGHT = 0.5

export const includesTerm = (list: readonly (readonly [text: string, ...unknown[]])[], term: string) =>
  list.some(([text]) => text.toLowerCase() === term.toLowerCase())

/** A list in which every term has its weight. */
export const weighed = (list: TermLists[string] = []): InterestTerm[] =>
  list.map(([text, rank, weight = USUAL_WEIGHT]) => [text, rank, weight])

export interface SearchLocation {
  code: string
  name: string
}

export interface AllTerms {
  lists: TermLists
  /** Where a search in a language can look, by language. */
  allLocs: Partial<Record<string, { locations: SearchLocation[] }>>
  /** Where the person's streams look, by their ids. */
  searchLocs: Partial<Record<string, string[]>>
}

/** The person's interests. With a language and a type, the English ones are translated for that stream first. */
export async function getAllTerms(lang?: string, type?: string): Promise<AllTerms | undefined> {
  const answer = await get<TermLists & Record<'allLocs' | 'searchLocs', never>>('/getAllTerms', { t: '1', lang, type })
  if (!answer || 'valid' in answer) return undefined
  const { allLocs = {}, searchLocs = {}, ...lists } = answer
  return { lists, allLocs, searchLocs }
}

/** Limits where a stream searches. */
export const setSearchLocationsBySID = (sid: string, locs: string[]) => post('/setSearchLocationsBySID', { sid, locs })

/** The lists that the server proposes to somebody new; the English professional one is called "professional". */
export async function loadInitTerms(): Promise<TermLists | undefined> {
  const answer = await get<TermLists | { error: string } | null>('/loadInitTerms')
  return answer && !('error' in answer) ? answer : undefined
}

/** What somebody's profiles and shares are about, the strongest first. */
type BrandTerm = [text: string, value: number]

export interface BrandGraph {
  profTermsWShares?: BrandTerm[]
  persTermsWShares?: BrandTerm[]
}

/** What the graphs of a person's brands show: the ten strongest terms, and the share of each in percent. */
export interface BrandShares {
  labels: string[]
  values: number[]
}

const STRONGEST = 10

export const brandShares = (terms: BrandTerm[] = []) => sharesOf(terms.slice(0, STRONGEST))

/** How much of a whole each term makes up. */
export function sharesOf(terms: readonly (readonly [text: string, value: number, ...unknown[]])[]): BrandShares {
  const values = terms.map(([, value]) => Math.round(value * 100) / 100)
  const sum = values.reduce((total, value) => total + value, 0)
  return {
    labels: terms.map(([text]) => text),
    values: values.map(value => (sum ? Math.round((value / sum) * 100) : 0)),
  }
}

export const getTerms = () => get<BrandGraph>('/getTerms')

/** Replaces a list. Says whether the server has answered. */
export const setTermsByType = async (type: string, terms: InterestTerm[]) =>
  (await send('POST', '/setTermsByType', { type, terms })).kind !== 'lost'

/** Whether policy keeps a term out of a kind of stream; nothing when that couldn't be found out. */
export const isTermBlockedByType = (term: string, type: string, lang: string) =>
  post<boolean>('/isTermBlockedByType', { term, type, lang })

// Suggestions. Nobody misses them when they don't come.

const suggestions = async (path: string, params: Record<string, string | undefined>) =>
  (await get<string[] | null>(path, params, { quiet: true })) ?? []

/** Terms for what has been typed; `type` is "pf" for professional and "ps" for personal ones. */
export const suggestTerms = (q: string, type: 'pf' | 'ps', lang: string) =>
  suggestions('/suggestTerms', { q, type, lang })

/** Terms that occur in what a search would look through. */
export const loadArticleSearchTerms = async (prefix: string, within: SearchScope, sinceDate: string) =>
  (await post<string[] | null>(
    '/loadArticleSearchTerms',
    { prefix: prefix.toLowerCase(), sinceDate, ...within },
    { quiet: true },
  )) ?? []

export const getIndustryTerms = (industry: string, subIndustry: string | undefined, lang: string) =>
  suggestions('/getIndustryTerms', { industry: industry.toLowerCase(), subIndustry, lang })

// What an organisation proposes for comments, by language.

export const getHashtags = () =>
  get<Partial<Record<string, { hashtag: string }[]>>>('/getHashtags', undefined, { quiet: true })
export const getMentions = () =>
  get<Partial<Record<string, { mention: string }[]>>>('/getMentions', undefined, { quiet: true })
