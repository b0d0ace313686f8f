import { get } from '@/session/http'
import type { FoundLocation } from '@/session/types/UserSettings'
import { capitalize } from '@/ui/format/texts'

/** "Montreal, QC, CANADA" */
export const locationText = ({ city, state, country }: FoundLocation['_id']) =>
  [capitalize(city), state.toUpperCase(), country.toUpperCase()].join(', ')

const SHORTEST = 3

/** Finds places by a part of their name. Undefined when the text is too short or the request has failed. */
export const findLocations = async (text: string): Promise<FoundLocation[] | undefined> =>
  text.length < SHORTEST ? undefined : get('/search', { q: text }, { quiet: true })
