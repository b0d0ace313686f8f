/*
 * Answers the city search from a fixed table of places. The search text goes through `forSearch`
 * and is then looked for in the city names alone, so a state or country finds nothing by itself.
 * The matches keep the order of the table.
 */
import { forSearch } from '@/ui/format/forSearch'
import { area } from '../../world'

export const locations = area()

const places = [
  ['montreal', 'qc', 'canada', 412],
  ['quebec', 'qc', 'canada', 96],
  ['laval', 'qc', 'canada', 58],
  ['toronto', 'on', 'canada', 530],
  ['ottawa', 'on', 'canada', 144],
  ['hamilton', 'on', 'canada', 71],
  ['vancouver', 'bc', 'canada', 263],
  ['victoria', 'bc', 'canada', 40],
  ['calgary', 'ab', 'canada', 157],
  ['halifax', 'ns', 'canada', 38],
  ['boston', 'ma', 'united states', 301],
  ['new york', 'ny', 'united states', 988],
  ['new orleans', 'la', 'united states', 77],
  ['chicago', 'il', 'united states', 415],
  ['denver', 'co', 'united states', 122],
  ['portland', 'or', 'united states', 84],
  ['portland', 'me', 'united states', 19],
  ['san francisco', 'ca', 'united states', 506],
  ['london', 'eng', 'united kingdom', 874],
  ['manchester', 'eng', 'united kingdom', 132],
  ['paris', 'idf', 'france', 791],
  ['lyon', 'ara', 'france', 168],
  ['geneva', 'ge', 'switzerland', 115],
  ['brussels', 'bru', 'belgium', 143],
] as const

locations.get('/search', c => {
  const asked = forSearch(c.req.query('q')?.trim())
  // A match may be anywhere in the name: “york” finds “new york”. An empty text is part of every
  // name and so gives the whole table.
  const found = places.filter(([city]) => city.includes(asked))
  // The identity is city, state and country together, because the city isn't unique: “portland”
  // gives two entries, “or” with 84 and “me” with 19.
  return c.json(found.map(([city, state, country, count]) => ({ _id: { city, state, country }, count })))
})
