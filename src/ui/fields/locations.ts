import { get } from '@/session/http'
import { capitalize } from '@/ui/format/texts'

export interface ProspectLocation {
  city: string
  state: string
  country: string
}

export interface FoundLocation {
  _id: ProspectLocation
  /** How many people are known there. */
  count?: number
}

/** "Montreal, QC, CANADA" */
export const locationText = ({ city, state, country }: ProspectLocation) =>
  [capitalize(city), state.toUpperCase(), country.toUpperCase()].join(', ')

const SHORTEST = 3

/** Places whose name holds a text; shorter texts and failures find nothing. */
export const findLocations = async (text: string): Promise<FoundLocation[]> =>
  (text.length >= SHORTEST && (await get<FoundLocation[]>('/search', { q: text }, { quiet: true }))) || []
