/*
 * Makes the contacts of the sample server: five written by hand and eighty put together from lists
 * of names. sampleContacts chooses between them by name and builds new contact objects at each
 * call. The interests in english and french are built once and shared, so changing them in place
 * through one contact would change the others.
 */
import type { ContactInterests, ContactTerms, EngageContact } from '@/prospects/contacts/records'
import { oneOf, randomOf } from '../pictures/random'

type Weighed = [text: string, weight: number][]

const interests = (professional: Weighed, personal: Weighed): ContactInterests => ({
  professional: professional.map(([text, weight]) => [text, weight, 1]),
  personal: personal.map(([text, weight]) => [text, weight, 1]),
})

/**
 * Only 'GM' makes a client; the four other origins used below make prospects.
 */
const contact = (id: string, from: EngageContact['from'], source: string, terms: ContactTerms): EngageContact => ({
  _id: id,
  from,
  source,
  contactType: from === 'GM' ? 'client' : 'prospect',
  terms,
})

const english = interests(
  [
    ['retirement', 0.42],
    ['pensions', 0.3],
    ['succession', 0.22],
    ['technology', 0.16],
    ['what families ask before they sell a business', 0.09],
  ],
  [
    ['travel', 0.5],
    ['health', 0.3],
  ],
)

const french = interests(
  [
    ['retraite', 0.4],
    ['placements', 0.3],
    ['épargne', 0.2],
  ],
  [['voyage', 0.6]],
)

/** The newest last. The first contact has interests in two languages, and new ones to accept. */
const usual = (): EngageContact[] => [
  contact('c-1', 'LI', 'https://www.linkedin.com/in/helena-marsh', {
    en: english,
    fr: french,
    newTerms: { en: { professional: { planning: 0.2, 'client trust': 0.1 } } },
  }),
  contact('c-2', 'GM', 'omar.benali@harborline.example', { fr: french }),
  contact('c-3', 'WEB', 'https://harborline.example/people/ingrid-falk', {
    en: interests([['shares', 0.5]], []),
  }),
  contact('c-4', 'LISN', 'https://www.linkedin.com/sales/people/rafael-duarte', {
    en: interests([], [['travel', 0.4]]),
  }),
  contact('c-5', 'TW', '@ingridfalk', { en: english }),
]

const MANY = 80
const first = 'anna ben clara david elif felix greta hugo iris jonas'.split(' ')
const last = 'marsh okoye lind duarte falk benali ross tanaka weiss yilmaz'.split(' ')

const many = (): EngageContact[] =>
  Array.from({ length: MANY }, (_, n) => {
    const random = randomOf(`contact ${n}`)
    // First and last names can meet twice, but n at the end keeps each handle unique.
    const name = `${oneOf(random, first)}${oneOf(random, last)}${n}`
    // The ids continue after the five usual contacts, from c-6 to c-85.
    return contact(`c-${n + 6}`, 'TW', `@${name}`, { en: english })
  })

export function sampleContacts(name: string): EngageContact[] {
  if (name === 'consumer') return []
  // The usual contacts follow the many, which keeps the newest at the end of all 85.
  return name === 'listview' ? [...many(), ...usual()] : usual()
}
