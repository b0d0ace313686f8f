/*
 * Turns a number, a place and a set of stories into a finished lead. The number picks the story,
 * the people, the companies and the job, so the content can be repeated, while the id is new on
 * each call. Placeholders are first searched to find who is involved and then filled in.
 */
import { randomUUID } from 'node:crypto'
import type { Lead } from '@/prospects/records'
import type { FoundLocation } from '@/session/types/UserSettings'
import { companyOf, nameOf } from './names'
import type { Stories, Story } from './stories'

const colours = { HNW: '#2f6f6d', EJC: '#2c4a7c', EF: '#8a4a1f', EI: '#8a3f6b', LIFE: '#57308a' }

const capitals = (name: string) => name.replace(/\b\p{L}/gu, letter => letter.toUpperCase())

/** The nth lead of an account, without the fields that depend on the request. */
export function writeLead(n: number, place: FoundLocation['_id'], { jobs, news }: Stories, story?: Story): Lead {
  const { amount, kind, lines, places, title } = story ?? news[n % news.length]!
  const city = capitals(place.city)
  // The factors 3 and 2 give each lead its own block: lead 2 takes the names 6, 7 and 8 and the
  // companies 4 and 5, so neighbouring leads don't share any.
  const words: Record<string, string> = {
    ...Object.fromEntries([...'pqr'].map((key, nth) => [key, nameOf(n * 3 + nth)])),
    ...Object.fromEntries([...'cd'].map((key, nth) => [key, companyOf(n * 2 + nth)])),
    city,
  }
  const fill = (text: string) => text.replace(/\{(\w+)\}/g, (_, key: string) => words[key]!)
  const text = [title, ...lines].join('\n')
  // Searches the unfilled text, since the keys are gone after `fill`. The result follows the order
  // of `keys`, not that of the text.
  const named = (keys: string) => [...keys].filter(key => text.includes(`{${key}}`)).map(key => words[key]!)

  const people = named('pqr')
  const companies = named('cd')
  const isAboutOne = kind !== 'HNW' && kind !== 'EJC'
  // The browser remembers the leads that it has shown, so each world needs new ids.
  const id = randomUUID()
  // A story about one person must mention `{p}`, `{q}` or `{r}`; otherwise `people[0]` is
  // undefined here.
  const picture = isAboutOne || !companies.length ? `person/${people[0]}` : `page/${companies[0]}`
  return {
    id,
    uid: id,
    type: kind,
    disType: kind,
    typeTitle: '',
    titleColor: colours[kind],
    title: fill(title),
    detail: lines.map(fill).join('\n'),
    ...(isAboutOne ? { name: people[0], headline: jobs[n % jobs.length] } : { name: null, people }),
    companies,
    places: places ?? [city],
    ...(!places && { city, state: place.state.toUpperCase(), country: capitals(place.country) }),
    image: `/pictures/${picture.toLowerCase().replace(/[^\w/]+/g, '-')}.svg`,
    transAmt: amount?.toString(),
    status: 'N',
    isNew: true,
  }
}
