import { get } from '@/session/http'
import type { FoundLocation } from '@/session/types/UserSettings'
import { capitalize } from '@/ui/format/texts'

/** "Montreal, QC, CANADA" */
export const locationText = ({ city, state, country }: FoundLocation['_id']) =>
  [capitalize(city), state.toUpperCase(), country.toUpperCase()].join(', ')

const SHORTEST = 3

/** Places whose name holds a text; shorter texts and failures find nothing. */
export const findLocations = async (text: string): Promise<FoundLocation[]> =>
  (text.length >= SHORTEST && (await get<FoundLocation[]>('/search', { q: text }, { quiet: true }))) || []
