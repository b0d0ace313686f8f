import { get, post, send } from '@/session/http'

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

export const professionalKey = (lang: string) => (lang === 'en' ? 'PROF' : `PROF_${lang}`)

const USUAL_WEIGHT = 0.5

/** A list in which every term has its weight. */
export const weighed = (list: TermLists[string] = []): InterestTerm[] =>
  list.map(([text, rank, weight = USUAL_WEIGHT]) => [text, rank, weight])

/** Every list of the person; with a language, their English lists translated into it. */
export const getAllTerms = (lang?: string, type?: string) => get<TermLists>('/getAllTerms', { t: '1', lang, type })

/** The lists that the server proposes to somebody new; the English professional one is called "professional". */
export async function loadInitTerms(): Promise<TermLists | undefined> {
  const answer = await get<TermLists | { error: string } | null>('/loadInitTerms')
  return answer && !('error' in answer) ? answer : undefined
}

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

export const getIndustryTerms = (industry: string, subIndustry: string | undefined, lang: string) =>
  suggestions('/getIndustryTerms', { industry: industry.toLowerCase(), subIndustry, lang })
