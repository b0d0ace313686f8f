import { randomUUID } from 'node:crypto'
import { detailsOf, type ContactDetails } from '@/email/contactFields'
import type { RecipientIds } from '@/email/ECommunicationData'
import type { EmailContact, MailingList } from '@/email/records'
import { sampleContacts, sampleLists } from '../../sample/email/contacts'
import type { Person } from '../../sample/person'
import { perAccount, type Call } from '../../world'

// The contacts and mailing lists of each account.

export interface StoredList extends Omit<MailingList, 'memberCount'> {
  members: Set<number>
}

interface Audience {
  contacts: Map<number, EmailContact>
  lists: Map<number, StoredList>
  /** The addresses of people who want no e-mails, even if their contact is deleted. Only they can opt in again. */
  optedOut: Set<string>
  lastId: number
}

const OWN_ADDRESS = 12
const INACTIVE = 7

export const isNewToEmail = ({ name }: Person) => name === 'listview'

export const audienceOf = perAccount<Audience>(account => {
  if (isNewToEmail(account)) return { contacts: new Map(), lists: new Map(), optedOut: new Set(), lastId: 2000 }
  const contacts = sampleContacts(75)
  contacts[OWN_ADDRESS]!.email = account.settings.profile?.email ?? ''
  contacts[INACTIVE]!.status = 0
  const lists = sampleLists.map(({ name, every, off }, index): StoredList => {
    const members = contacts.filter(({ id }) => id % every === 0 && id - 1 !== OWN_ADDRESS).map(({ id }) => id)
    const id = 1001 + index
    return { id, alias: `list-${id}`, name, description: '', isPublished: !off, members: new Set(members) }
  })
  return { contacts: byId(contacts), lists: byId(lists), optedOut: new Set(), lastId: 2000 }
})

const byId = <T extends { id: number }>(list: T[]) => new Map(list.map(item => [item.id, item]))

export const itemsWithIds = <T>(all: Map<number, T>, ids: Iterable<number>) =>
  [...ids].map(id => all.get(Number(id))).filter(item => item !== undefined)

/** The active contacts, also those of the lists, each of them once. */
export function reachedBy(c: Call, { contacts, segments }: RecipientIds): EmailContact[] {
  const all = audienceOf(c)
  const members = itemsWithIds(all.lists, segments)
    .filter(({ isPublished }) => isPublished)
    .flatMap(({ members }) => [...members])
  return itemsWithIds(all.contacts, new Set([...contacts, ...members])).filter(({ status }) => status === 1)
}

/** Upper and lower case, and spaces at the ends, make no difference. */
export const comparable = (text: string) => text.trim().toLowerCase()

export const isColleaguesContact = (email: string) => comparable(email).endsWith('@colleagues.example')

const hasOptedOut = (c: Call, email: string) => audienceOf(c).optedOut.has(comparable(email))

/** Adds or replaces a contact. People who have opted out are never active. */
export function storeContact(c: Call, contact: EmailContact): EmailContact {
  const stored = hasOptedOut(c, contact.email) ? { ...contact, status: 0 } : contact
  audienceOf(c).contacts.set(contact.id, stored)
  return stored
}

export const createContact = (c: Call, details: ContactDetails) =>
  storeContact(c, { id: ++audienceOf(c).lastId, uuid: randomUUID(), ...detailsOf(details), status: 1 })

export function optOut(c: Call, email: string) {
  if (hasOptedOut(c, email)) return
  const { contacts, optedOut } = audienceOf(c)
  optedOut.add(comparable(email))
  for (const contact of contacts.values()) if (hasOptedOut(c, contact.email)) storeContact(c, contact)
}

/** Finds the list with this name, or creates it. */
export function listNamed(c: Call, name: string): StoredList {
  const { lists } = audienceOf(c)
  const existing = [...lists.values()].find(list => comparable(list.name) === comparable(name))
  if (existing) return existing
  const id = ++audienceOf(c).lastId
  const list: StoredList = {
    id,
    alias: `list-${id}`,
    name: name.trim(),
    description: '',
    isPublished: true,
    members: new Set(),
  }
  lists.set(id, list)
  return list
}
