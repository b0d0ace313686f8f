/*
 * Stores the user's interests as lists by type and serves them along with terms drawn from the
 * article library. Terms posted by the client replace a whole list, and /getAllTerms can add a
 * translated one. topics ranks the library's terms by frequency and feeds the proposals,
 * suggestions and industry terms. /getTerms instead combines the stored interests with the terms
 * of the user's shared articles.
 */
import type { InterestTerm, TermLists } from '@/interests/Terms'
import type { InterfaceLanguage } from '@/session/types/DisObj'
import { forSearch } from '@/ui/format/forSearch'
import * as is from '../../is'
import { bodyOf } from '../../request'
import { area, perAccount, settingsOf, type Call } from '../../world'
import { libraryFor } from '../content/library'
import { shareLists } from '../shares/store'
import { changedLists, termLists } from './termLists'

export const interests = area()

/** The language of the interests that the user follows. */
export function interestLanguage(c: Call): InterfaceLanguage {
  // termsLang falls back to lang, and lang to English. French needs a PROF stream in French too:
  // with termsLang "fr" and only English streams, the result is "en".
  const { disObj: { lang = 'en', termsLang = lang } = {}, artStreams = {} } = settingsOf(c)
  const follows = Object.values(artStreams).some(stream => stream.type === 'PROF' && stream.lang === termsLang)
  return follows && termsLang === 'fr' ? 'fr' : 'en'
}

/** The terms of the professional articles in a language, the most frequent first. */
export function topics(c: Call, lang = 'en'): string[] {
  // Articles with "a, b" and "a" count a twice and b once, giving a, b. Equal counts keep the
  // order in which the terms were first met, because the sort is stable.
  const counts = new Map<string, number>()
  for (const { Content, lang: written, streamType } of libraryFor(c))
    if (written === lang && streamType === 'PROF')
      for (const term of Content?.split(', ') ?? []) counts.set(term, (counts.get(term) ?? 0) + 1)
  return [...counts].sort(([, a], [, b]) => b - a).map(([term]) => term)
}

/**
 * Lists of places by `sid`; each post replaces the whole list of its sid.
 */
const searchLocations = perAccount((): Record<string, string[]> => ({}))

const allLocs = {
  en: {
    locations: [
      { code: 'CA', name: 'Canada' },
      { code: 'GB', name: 'United Kingdom' },
      { code: 'US', name: 'United States' },
    ],
  },
  fr: {
    locations: [
      { code: 'BE', name: 'Belgique' },
      { code: 'CA', name: 'Canada' },
      { code: 'FR', name: 'France' },
    ],
  },
}

/** The few terms that the sample service can translate. */
const french: Record<string, string> = {
  'client trust': 'confiance des clients',
  cycling: 'cyclisme',
  'estate planning': 'succession',
  investing: 'placements',
  pensions: 'régimes de retraite',
  retirement: 'retraite',
  saving: 'épargne',
}

/**
 * Only French is translated; other languages give an empty list. A term missing from the table
 * keeps its text, and the numbers behind the text are carried over.
 */
const translated = (list: TermLists[string] = [], lang: string): TermLists[string] =>
  lang === 'fr' ? list.map(([text, ...rest]) => [french[text] ?? text, ...rest] as InterestTerm) : []

interests.get('/getAllTerms', c => {
  const { lang, type } = c.req.query()
  const own = termLists(c)
  // The translation is stored, not just returned: type PROF with lang fr replaces PROF_fr, which
  // /loadInitTerms and /getTerms read later.
  if (lang && type) own[`${type}_${lang}`] = translated(own[type], lang)
  return c.json({ ...own, allLocs, searchLocs: searchLocations(c) })
})

interests.post('/setSearchLocationsBySID', async c => {
  const { locs, sid } = await bodyOf(c, { sid: is.text, locs: is.listOf(is.text) })
  searchLocations(c)[sid] = locs
  return c.json({})
})

/**
 * A text followed by numbers only. The text alone passes as well, since `every` holds for an empty
 * list.
 */
const isInterest = (value: unknown): value is InterestTerm =>
  Array.isArray(value) && is.text(value[0]) && value.slice(1).every(is.number)

interests.post('/setTermsByType', async c => {
  const { type, terms } = await bodyOf(c, { type: is.text, terms: is.listOf(isInterest) })
  termLists(c)[type] = terms
  changedLists(c).add(type)
  return c.json({})
})

const PROPOSED = 7
const SHOWN = 12

/** For a user without interests, the service proposes some. */
interests.get('/loadInitTerms', c => {
  const own = termLists(c)
  const proposed = (lang: string) =>
    topics(c, lang)
      .slice(0, PROPOSED)
      .map((term): InterestTerm => [term, 1, 0.5])
  // Proposals stand in only for a list that was never set. A list that the user has emptied stays
  // empty.
  return c.json({ professional: own.PROF ?? proposed('en'), PROF_fr: own.PROF_fr ?? proposed('fr') })
})

/** The user's interests, together with the terms of the articles that they have shared. */
interests.get('/getTerms', c => {
  const lang = interestLanguage(c)
  // A share without a language counts as English.
  const shared = shareLists(c).history.filter(share => (share.lang ?? 'en') === lang)

  // Scores each interest by rank times weight, then adds to it for each share of this type that
  // mentions it. With rank 2 and weight 0.5 a term starts at 1; if two of four shares mention it,
  // each adds 4 / 4, which makes 3. Terms known only from shares start at 0.
  function graph(key: string, type: string) {
    const known = termLists(c)[key] ?? []
    const scores = new Map(known.map(([text, rank, weight = 0.5]) => [text, rank * weight]))
    const about = shared.filter(({ streamType }) => streamType === type)
    // The division can't meet a zero, because the loop doesn't run when there are no matching
    // shares.
    for (const { Content } of about)
      for (const term of Content?.split(', ') ?? []) scores.set(term, (scores.get(term) ?? 0) + 4 / about.length)
    // Without interests of its own the graph stays empty, whatever was shared.
    return known.length ? [...scores].sort(([, a], [, b]) => b - a) : []
  }
  return c.json({
    profTermsWShares: graph(lang === 'fr' ? 'PROF_fr' : 'PROF', 'PROF').slice(0, SHOWN),
    persTermsWShares: graph('PERS', 'PERS'),
  })
})

/** The sample organisation blocks these terms. */
const blocked = ['guaranteed returns', 'rendement garanti']

interests.post('/isTermBlockedByType', async c => {
  const { term } = await bodyOf(c, { term: is.text })
  // Case and outer spaces don't matter: " Guaranteed Returns" is blocked. A longer term that
  // merely contains a blocked one is not.
  return c.json(blocked.includes(term.trim().toLowerCase()))
})

interests.get('/suggestTerms', c => {
  const { q = '', lang } = c.req.query()
  const typed = forSearch(q.trim())
  // Blocked terms are suggested too, after the topics, so they appear only if fewer than eight
  // topics fit. An empty search fits everything.
  return c.json([...topics(c, lang), ...blocked].filter(term => forSearch(term).includes(typed)).slice(0, 8))
})

// The sixth to tenth most frequent topics; with five or fewer the list is empty.
interests.get('/getIndustryTerms', c => c.json(topics(c, c.req.query('lang')).slice(5, 10)))
