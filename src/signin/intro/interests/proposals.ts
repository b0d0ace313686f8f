/*
 * Supplies the list of interests that a new user starts with, and ideas for extending it.
 * `loadTerms` prefers the initial proposals and falls back on the user's own terms; `suggestMore`
 * takes the resulting list and looks for terms that it lacks.
 */
import { getOrganizationTopInterests } from '@/insights/Stats'
import {
  getAllTerms,
  getIndustryTerms,
  includesTerm,
  loadInitTerms,
  professionalKey,
  professionalLanguage,
  withWeights,
  type InterestTerm,
} from '@/interests/Terms'
import { reportRange, user } from '@/session/UserData'

const MOST_PROPOSED = 6
const MOST_SUGGESTED = 4
const MOST_OF_ORGANISATION = 5

export async function loadTerms(): Promise<InterestTerm[] | undefined> {
  const key = professionalKey()
  const proposed = await loadInitTerms()
  if (proposed) return withWeights(proposed[key === 'PROF' ? 'professional' : key]).slice(0, MOST_PROPOSED)
  // Saving replaces the whole list, so it must hold the user's present interests.
  const own = await getAllTerms()
  return own && withWeights(own.lists[key])
}

/** Interests of users in the same industry and organisation that aren't on the list yet. */
export async function suggestMore(list: InterestTerm[]): Promise<string[]> {
  const { profile, entTools } = user.settings
  const industry = profile?.industries?.[0] || profile?.industry
  // Accepts a single value as well as a list: 'a' and ['a', 'b'] both give 'a'.
  const subIndustry = [profile?.subIndustries ?? []].flat()[0]
  const { chartStartDate, chartEndDate } = reportRange
  const [ofIndustry, ofOrganisation = []] = await Promise.all([
    industry ? getIndustryTerms(industry, subIndustry, professionalLanguage()) : [],
    entTools ? getOrganizationTopInterests(chartStartDate, chartEndDate, professionalLanguage(), true) : [],
  ])
  const all = new Set([...ofIndustry, ...ofOrganisation.slice(0, MOST_OF_ORGANISATION).map(({ Term }) => Term)])
  // Terms of the industry come first, so four new ones leave no room for the organisation's.
  // Filtering before cutting keeps known terms from using up places.
  return [...all].filter(term => !includesTerm(list, term)).slice(0, MOST_SUGGESTED)
}
