import { get } from '@/session/http'
import type { FoundLocation } from '@/session/types/UserSettings'
import { capitalize } from '@/ui/format/texts'

/** "Montreal, QC, CANADA" */
export const locationText = ({ city, state, country }: FoundLocation['_id']) =>
  [capitalize(city), state.toUpperCase(), country.toUpperCase()].join(', ')

const SHORTEST = 3

/** Places whose name holds a text; answers nothing for shorter texts and when they can't be had. */
export const findLocations = async (text: string): Promise<FoundLocation[] | undefined> =>
  text.length < SHORTEST ? undefined : get('/search', { q: text }, { quiet: true })
