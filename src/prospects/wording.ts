import { langDoc } from '@/session/LangService'
import type { Lead } from './records'

/** "Boston, MA, United States" */
export const getLocation = ({ city, country, state }: Lead) => [city, state, country].filter(Boolean).join(', ')

/** "Ada Brown + 2 other people" */
export function firstAndOthers(names: string[], [one, several]: readonly [one: string, several: string]) {
  const others = names.length - 1
  return others > 0 ? `${names[0]} + ${others} ${others > 1 ? several : one}` : (names[0] ?? '')
}

/** The city of a lead, or the first of its places. */
export function placeOf(lead: Lead) {
  const { otherLocation, otherLocations } = langDoc.detail
  return lead.city ? getLocation(lead) : firstAndOthers(lead.places ?? [], [otherLocation, otherLocations])
}
