import { changesInTurn } from '@/session/acts'
import { get, post, send, type RequestOptions } from '@/session/http'
import { getUserLang } from '@/session/LangService'
import { currentlyDelegating, user } from '@/session/UserData'
import { termsKey } from './termsKey'

/**
 * `rank` is how much an interest counts when articles are chosen, `weight` (0.01 to 1) how much of it the user wants to
 * see.
 */
export type InterestTerm = [text: string, rank: number, weight: number]

/**
 * The user's interests by key: "PROF" and "PERS" for English, "PROF_fr" and so on for other languages. Old entries have
 * no weight.
 */
export type TermLists = Partial<Record<string, (InterestTerm | [text: string, rank: number])[]>>

/** The stream or group of streams to search. */
export interface SearchScope {
  sid: string
  lang: string
  type: string
}

export const professionalStreams = () =>
  Object.values(user.settings.artStreams ?? {}).filter(({ type }) => type === 'PROF')

const hasStreamIn = (lang: string) => professionalStreams().some(stream => stream.lang === lang)

/** An account owner's interests stay in the owner's language, whatever language the delegate uses. */
export function contentLanguage() {
  const { termsLang, lang } = user.settings.disObj ?? {}
  return currentlyDelegating() ? (termsLang ?? lang ?? 'en') : getUserLang(user.settings)
}

/** Whether the user has a professional stream in the language of their content. */
export const hasInterestStream = () => hasStreamIn(contentLanguage())

/**
 * The language of the professional interests: that of the user's content if it has a professional stream, else English.
 */
export function professionalLanguage() {
  const lang = contentLanguage()
  return hasStreamIn(lang) ? lang : 'en'
}

export const professionalKey = () => termsKey({ type: 'PROF', lang: professionalLanguage() })

const USUAL_WEIGHT = 0.5

export const includesTerm = (list: readonly (readonly [text: string, ...unknown[]])[], term: string) =>
  list.some(([text]) => text.toLowerCase() === term.toLowerCase())

export const withWeights = (list: TermLists[string] = []): InterestTerm[] =>
  list.map(([text, rank, weight = USUAL_WEIGHT]) => [text, rank, weight])

export interface SearchLocation {
  code: string
  name: string
}

export interface AllTerms {
  lists: TermLists
  /** The places where streams in each language can search. */
  allLocs: Partial<Record<string, { locations: SearchLocation[] }>>
  /** The chosen places by stream id. */
  searchLocs: Partial<Record<string, string[]>>
}

/** With the language and type of a stream, the server first translates the English interests for it. */
export async function getAllTerms(
  translatedFor: { lang?: string; type?: string } = {},
  options?: RequestOptions,
): Promise<AllTerms | undefined> {
  const params = { t: '1', ...translatedFor }
  const answer = await get<TermLists & Record<'allLocs' | 'searchLocs', never>>('/getAllTerms', params, options)
  if (!answer || 'valid' in answer) return undefined
  const { allLocs = {}, searchLocs = {}, ...lists } = answer
  return { lists, allLocs, searchLocs }
}

/** For a change whose answer got lost: whether the server has `wanted` now. */
const findAmongTerms = (wanted: unknown, read: (terms: AllTerms) => unknown) => async () => {
  const terms = await getAllTerms({}, { quiet: true })
  return (!!terms && JSON.stringify(read(terms)) === JSON.stringify(wanted)) || undefined
}

export const setSearchLocationsBySID = (sid: string, locs: string[]) =>
  post('/setSearchLocationsBySID', { sid, locs }, { findLost: findAmongTerms(locs, terms => terms.searchLocs[sid]) })

/** The interests that the server proposes to new users. The key of the English professional ones is "professional". */
export async function loadInitTerms(): Promise<TermLists | undefined> {
  const answer = await get<TermLists | { error: string } | null>('/loadInitTerms')
  return answer && !('error' in answer) ? answer : undefined
}

/** What the user's profiles and shares are about, the strongest first. */
type BrandTerm = [text: string, value: number]

export interface BrandGraph {
  profTermsWShares?: BrandTerm[]
  persTermsWShares?: BrandTerm[]
}

/** The strongest interests for a chart, with their shares in percent. */
export interface BrandShares {
  labels: string[]
  values: number[]
}

const STRONGEST = 10

export const brandShares = (terms: BrandTerm[] = []) => sharesOf(terms.slice(0, STRONGEST))

/** The share of each term in percent. */
export function sharesOf(terms: readonly (readonly [text: string, value: number, ...unknown[]])[]): BrandShares {
  const values = terms.map(([, value]) => Math.round(value * 100) / 100)
  const sum = values.reduce((total, value) => total + value, 0)
  return {
    labels: terms.map(([text]) => text),
    values: values.map(value => (sum ? Math.round((value / sum) * 100) : 0)),
  }
}

export const getTerms = () => get<BrandGraph>('/getTerms')

/** Replaces a whole list. Answers whether it was saved. */
export async function setTermsByType(type: string, terms: InterestTerm[]): Promise<boolean> {
  const findLost = findAmongTerms(terms, ({ lists }) => lists[type])
  return (await send('POST', '/setTermsByType', { type, terms }, { findLost })).kind !== 'lost'
}

export type TermsChange = (list: InterestTerm[]) => InterestTerm[]

/** Changes that still wait for their turn, by the type of their list. */
const waiting: Partial<Record<string, { changes: TermsChange[]; saved: Promise<InterestTerm[] | undefined> }>> = {}

const saveWaiting = changesInTurn(async (type: string) => {
  const { changes } = waiting[type]!
  delete waiting[type]
  const present = await getAllTerms()
  if (!present) return undefined
  const list = changes.reduce((changed, change) => change(changed), withWeights(present.lists[type]))
  return (await setTermsByType(type, list)) ? list : undefined
})

/**
 * Changes a list as the server has it now: another page may have changed it as well. Changes that are made while an earlier
 * one is saved are saved together. Answers the new list, or nothing when it couldn't be saved.
 */
export function changeTerms(type: string, change: TermsChange): Promise<InterestTerm[] | undefined> {
  const next = (waiting[type] ??= { changes: [], saved: saveWaiting(type) })
  next.changes.push(change)
  return next.saved
}

/** Whether the organisation has blocked a term for a kind of stream; nothing when that can't be found out. */
export const isTermBlockedByType = (term: string, type: string, lang: string) =>
  post<boolean>('/isTermBlockedByType', { term, type, lang })

// Suggestions. If they can't be loaded, there are just none.

const suggestions = async (path: string, params: Record<string, string | undefined>) =>
  (await get<string[] | null>(path, params, { quiet: true })) ?? []

/** `type` is "pf" for professional and "ps" for personal terms. A text of one or two letters would match nearly all. */
export const suggestTerms = async (q: string, type: 'pf' | 'ps', lang: string): Promise<string[]> =>
  q.length < 3 ? [] : suggestions('/suggestTerms', { q, type, lang })

/** Terms that occur in the articles to be searched. */
export const loadArticleSearchTerms = async (prefix: string, within: SearchScope, sinceDate: string) =>
  (await post<string[] | null>(
    '/loadArticleSearchTerms',
    { prefix: prefix.toLowerCase(), sinceDate, ...within },
    { quiet: true },
  )) ?? []

export const getIndustryTerms = (industry: string, subIndustry: string | undefined, lang: string) =>
  suggestions('/getIndustryTerms', { industry: industry.toLowerCase(), subIndustry, lang })

// Proposed by the organisation for comments, by language.

export const getHashtags = () =>
  get<Partial<Record<string, { hashtag: string }[]>>>('/getHashtags', undefined, { quiet: true })
export const getMentions = () =>
  get<Partial<Record<string, { mention: string }[]>>>('/getMentions', undefined, { quiet: true })
