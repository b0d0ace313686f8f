import { randomUUID } from 'node:crypto'
import { detailsOf, missingFields, type ContactDetails } from '@/email/contactFields'
import type { ContactForm, RecipientIds, SegmentForm } from '@/email/ECommunicationData'
import type { EmailContact, MailingList } from '@/email/records'
import { sortList } from '@/email/sortList'
import { sampleContacts, sampleLists } from '../../sample/email/contacts'
import type { Person } from '../../sample/person'
import { area, perAccount, type Call } from '../../world'

/** Recipients of e-mails: contacts and mailing lists. */
export const audience = area()

interface List extends Omit<MailingList, 'memberCount'> {
  members: Set<number>
}

interface Audience {
  contacts: Map<number, EmailContact>
  lists: Map<number, List>
  /** Only the contacts themselves can opt in again. */
  optedOut: Set<number>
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
  const lists = sampleLists.map(({ name, every, off }, place): List => {
    const members = contacts.filter(({ id }) => id % every === 0 && id - 1 !== OWN_ADDRESS).map(({ id }) => id)
    const id = 1001 + place
    return { id, alias: `list-${id}`, name, description: '', isPublished: !off, members: new Set(members) }
  })
  return { contacts: byId(contacts), lists: byId(lists), optedOut: new Set(), lastId: 2000 }
})

const byId = <T extends { id: number }>(list: T[]) => new Map(list.map(item => [item.id, item]))

const itemsWithIds = <T>(all: Map<number, T>, ids: Iterable<number>) =>
  [...ids].map(id => all.get(Number(id))).filter(item => item !== undefined)

/** The active contacts, also those of the lists, each of them once. */
export function reachedBy(c: Call, { contacts, segments }: RecipientIds): EmailContact[] {
  const all = audienceOf(c)
  const members = itemsWithIds(all.lists, segments)
    .filter(({ isPublished }) => isPublished)
    .flatMap(({ members }) => [...members])
  return itemsWithIds(all.contacts, new Set([...contacts, ...members])).filter(({ status }) => status === 1)
}

export function optOut(c: Call, id: number) {
  const { contacts, optedOut } = audienceOf(c)
  const contact = contacts.get(id)
  if (contact) contact.status = 0
  optedOut.add(id)
}

// Contacts.

export const comparable = (text: string) => text.trim().toLowerCase()

function pageOf(c: Call, list: EmailContact[]) {
  const { page = '1', size = '30', sort, dir = 'asc' } = c.req.query()
  const from = (Number(page) - 1) * Number(size)
  const sorted = sortList(list, { sort, dir: dir === 'asc' ? 'asc' : 'desc' })
  return c.json({ result: sorted.slice(from, from + Number(size)), total: list.length })
}

audience.get('/e-communication/contacts', c => pageOf(c, [...audienceOf(c).contacts.values()]))

audience.get('/e-communication/contacts/search/:term', c => {
  const term = comparable(c.req.param('term'))
  const found = [...audienceOf(c).contacts.values()].filter(({ firstname, lastname, email }) =>
    comparable(`${firstname} ${lastname} ${email}`).includes(term),
  )
  return pageOf(c, found)
})

audience.post('/e-communication/contacts/ids', async c => {
  const { ids } = await c.req.json<{ ids: number[] }>()
  return c.json({ result: itemsWithIds(audienceOf(c).contacts, ids) })
})

audience.get('/e-communication/contact/segments/:id/:uuid', c => {
  const id = Number(c.req.param('id'))
  const holding = [...audienceOf(c).lists.values()].filter(({ members }) => members.has(id))
  return c.json({ result: holding.map(listRow) })
})

function contactAt(c: Call): EmailContact | undefined {
  const contact = audienceOf(c).contacts.get(Number(c.req.param('id')))
  return contact?.uuid === c.req.param('uuid') ? contact : undefined
}

audience.get('/e-communication/contact/:id/:uuid', c => {
  const contact = contactAt(c)
  return contact ? c.json(contact) : c.body('')
})

/** Addresses of clients who belong to colleagues. */
const OTHERS = '@colleagues.example'

export const isColleaguesContact = (email: string) => comparable(email).endsWith(OTHERS)

/** Why a contact can't have this address, if there is a reason. */
function addressConflict(c: Call, email: string, except?: EmailContact) {
  if (isColleaguesContact(email)) return { duplicateOther: true }
  const own = [...audienceOf(c).contacts.values()].some(
    one => one !== except && comparable(one.email) === comparable(email),
  )
  return own ? { duplicateOwn: true } : undefined
}

/** Saves a contact, and puts it on the chosen lists only. */
function saveContact(c: Call, contact: EmailContact, { segments, active, ...details }: ContactForm) {
  Object.assign(contact, detailsOf(details), { status: active ? 1 : 0 })
  audienceOf(c).contacts.set(contact.id, contact)
  for (const { id, members } of audienceOf(c).lists.values()) {
    if (segments.map(Number).includes(id)) members.add(contact.id)
    else members.delete(contact.id)
  }
}

export function createContact(c: Call, details: ContactDetails) {
  const id = ++audienceOf(c).lastId
  const contact: EmailContact = { id, uuid: randomUUID(), ...detailsOf(details), status: 1 }
  audienceOf(c).contacts.set(id, contact)
  return contact
}

const isComplete = (details: ContactDetails) => !missingFields(details).length && details.email.includes('@')

audience.post('/e-communication/contact/create', async c => {
  const form = await c.req.json<ContactForm>()
  const taken = addressConflict(c, form.email)
  if (taken || !isComplete(form)) return c.json(taken ?? { success: false })
  saveContact(c, createContact(c, form), { ...form, active: true })
  return c.json({ success: true })
})

audience.post('/e-communication/contact/:id/:uuid/edit', async c => {
  const contact = contactAt(c)
  const form = await c.req.json<ContactForm>()
  const taken = addressConflict(c, form.email, contact)
  const isUnwanted = !!contact && form.active && audienceOf(c).optedOut.has(contact.id)
  if (!contact || taken || isUnwanted || !isComplete(form)) return c.json(taken ?? { success: false })
  saveContact(c, contact, form)
  return c.json({ success: true })
})

function archive(c: Call, ids: number[]) {
  const { contacts, lists } = audienceOf(c)
  for (const id of ids) {
    contacts.delete(id)
    for (const { members } of lists.values()) members.delete(id)
  }
}

audience.post('/e-communication/contact/archive', async c => {
  const { contacts } = await c.req.json<{ contacts: number[] }>()
  archive(c, contacts.map(Number))
  return c.json({ success: true })
})

audience.post('/e-communication/contact/:id/:uuid/archive', c => {
  const contact = contactAt(c)
  if (contact) archive(c, [contact.id])
  return c.json({ success: !!contact })
})

// Mailing lists.

const listRow = ({ members, ...list }: List): MailingList => ({ ...list, memberCount: members.size })

const answerLists = (c: Call, term = '') => {
  const found = [...audienceOf(c).lists.values()].filter(({ name }) => comparable(name).includes(comparable(term)))
  return c.json({ result: found.map(listRow), total: found.length })
}

audience.get('/e-communication/lists', c => answerLists(c))
audience.get('/e-communication/lists/search/:term', c => answerLists(c, c.req.param('term')))

const listAt = (c: Call) => [...audienceOf(c).lists.values()].find(({ alias }) => alias === c.req.param('alias'))

audience.get('/e-communication/list/:alias', c => {
  const list = listAt(c)
  return list ? c.json(listRow(list)) : c.body('')
})

audience.get('/e-communication/list/:alias/selected', c =>
  c.json({ result: itemsWithIds(audienceOf(c).contacts, listAt(c)?.members ?? []) }),
)

const hasName = (c: Call, name: string, except?: List) =>
  [...audienceOf(c).lists.values()].some(list => list !== except && comparable(list.name) === comparable(name))

/** Finds the list with this name, or creates it. */
export function listNamed(c: Call, name: string): List {
  const { lists } = audienceOf(c)
  const there = [...lists.values()].find(list => comparable(list.name) === comparable(name))
  if (there) return there
  const id = ++audienceOf(c).lastId
  const list: List = {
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

audience.post('/e-communication/list/create', async c => {
  const { members, ...form } = await c.req.json<SegmentForm>()
  if (hasName(c, form.name)) return c.json({ duplicate: true })
  Object.assign(listNamed(c, form.name), form, { members: new Set(members.map(Number)) })
  return c.json({ success: true })
})

audience.post('/e-communication/list/:id/:alias/edit', async c => {
  const list = listAt(c)
  const { members, ...form } = await c.req.json<SegmentForm>()
  if (!list) return c.json({ success: false })
  if (hasName(c, form.name, list)) return c.json({ duplicate: true })
  Object.assign(list, form, { members: new Set(members.map(Number)) })
  return c.json({ success: true })
})

/** Adds sample contacts: `/sample/contacts?number=10000`. */
audience.get('/sample/contacts', c => {
  const { contacts } = audienceOf(c)
  for (const contact of sampleContacts(Math.min(Number(c.req.query('number')) || 10_000, 100_000), 100_001))
    contacts.set(contact.id, contact)
  return c.redirect('/')
})
