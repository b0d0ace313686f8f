/*
 * Lets the client list, search, create, edit and archive an account's contacts, which live in the
 * shared audience. Reading many contacts ends in `answerContacts`, which sorts before it cuts out
 * a page. Creating and editing check the address and the details before anything is stored, and
 * set the mailing lists last. Lists hold only contact ids, so an edit can replace the contact
 * object without touching them.
 */
import { detailsOf, missingFields, type ContactDetails } from '@/email/contactFields'
import type { EmailContact } from '@/email/records'
import { sortList } from '@/email/sortList'
import { forSearch } from '@/ui/format/forSearch'
import * as is from '../../is'
import { bodyOf, numberIn } from '../../request'
import { sampleContacts } from '../../sample/email/contacts'
import { area, type Call } from '../../world'
import { audienceOf, comparable, createContact, isColleaguesContact, itemsWithIds, storeContact } from './audience'
import { listRow } from './lists'
import { pageOf } from './paging'

/** The contacts that get e-mails from the user. */
export const emailContacts = area()

/**
 * `total` counts all matches, not just those on the page. Any `dir` other than "asc" sorts
 * downwards.
 */
function answerContacts(c: Call, contacts: EmailContact[]) {
  const { sort, dir = 'asc' } = c.req.query()
  const sorted = sortList(contacts, { sort, dir: dir === 'asc' ? 'asc' : 'desc' })
  return c.json({ result: pageOf(c, sorted, 30), total: contacts.length })
}

emailContacts.get('/e-communication/contacts', c => answerContacts(c, [...audienceOf(c).contacts.values()]))

emailContacts.get('/e-communication/contacts/search/:term', c => {
  const term = forSearch(c.req.param('term').trim())
  // The name and address are searched as one text, so a term can span the first and last name.
  const found = [...audienceOf(c).contacts.values()].filter(({ firstname, lastname, email }) =>
    forSearch(`${firstname} ${lastname} ${email}`).includes(term),
  )
  return answerContacts(c, found)
})

emailContacts.post('/e-communication/contacts/ids', async c => {
  const { ids } = await bodyOf(c, { ids: is.listOf(is.number) })
  // Ids without a contact are dropped, so the result can be shorter than the request.
  return c.json({ result: itemsWithIds(audienceOf(c).contacts, ids) })
})

emailContacts.get('/e-communication/contact/segments/:id/:uuid', c => {
  const id = Number(c.req.param('id'))
  const holding = [...audienceOf(c).lists.values()].filter(({ members }) => members.has(id))
  return c.json({ result: holding.map(listRow) })
})

/**
 * Both the id and the `uuid` must fit; a mismatch is treated like a contact that doesn't exist.
 */
function contactAt(c: Call): EmailContact | undefined {
  const contact = audienceOf(c).contacts.get(Number(c.req.param('id')))
  return contact?.uuid === c.req.param('uuid') ? contact : undefined
}

emailContacts.get('/e-communication/contact/:id/:uuid', c => {
  const contact = contactAt(c)
  return contact ? c.json(contact) : c.body('')
})

/** Why a contact can't have this address, if there is a reason. */
function addressConflict(c: Call, email: string, except?: EmailContact) {
  if (isColleaguesContact(email)) return { duplicateOther: true }
  // `except` is compared by identity, so it must be the stored object itself, as `contactAt`
  // returns it. Without it, saving a contact with an unchanged address would conflict with itself.
  const own = [...audienceOf(c).contacts.values()].some(
    contact => contact !== except && comparable(contact.email) === comparable(email),
  )
  return own ? { duplicateOwn: true } : undefined
}

/** Puts a contact on the chosen lists, and takes it off the others. */
function chooseLists(c: Call, contact: EmailContact, chosen: number[]) {
  // `chosen` is the complete selection: an empty array takes the contact off each list.
  for (const { id, members } of audienceOf(c).lists.values()) {
    if (chosen.map(Number).includes(id)) members.add(contact.id)
    else members.delete(contact.id)
  }
}

const isComplete = (details: ContactDetails) => !missingFields(details).length && details.email.includes('@')

/** What the user enters for a contact. */
const contactFields = {
  title: is.text,
  firstname: is.text,
  lastname: is.text,
  email: is.text,
  active: is.optional(is.flag),
  segments: is.listOf(is.number),
}

emailContacts.post('/e-communication/contact/create', async c => {
  const form = await bodyOf(c, contactFields)
  const taken = addressConflict(c, form.email)
  // An address conflict is reported before missing details, so the client learns the more specific
  // reason.
  if (taken || !isComplete(form)) return c.json(taken ?? { success: false })
  const contact = createContact(c, form)
  chooseLists(c, contact, form.segments)
  return c.json({ success: true })
})

emailContacts.post('/e-communication/contact/:id/:uuid/edit', async c => {
  const contact = contactAt(c)
  const form = await bodyOf(c, contactFields)
  const taken = addressConflict(c, form.email, contact)
  if (!contact || taken || !isComplete(form)) return c.json(taken ?? { success: false })
  // The copy keeps `id` and `uuid`, so it replaces the old entry. `storeContact` has the last word
  // on the status: an address that has opted out stays inactive even if the form says active.
  storeContact(c, { ...contact, ...detailsOf(form), status: form.active ? 1 : 0 })
  // `contact` is the object from before the edit, but only its id is used, and that hasn't
  // changed.
  chooseLists(c, contact, form.segments)
  return c.json({ success: true })
})

function archive(c: Call, ids: number[]) {
  const { contacts, lists } = audienceOf(c)
  for (const id of ids) {
    contacts.delete(id)
    // Lists refer to contacts by id, so the id has to go from each of them as well. The opted-out
    // addresses are stored separately and outlive the contact.
    for (const { members } of lists.values()) members.delete(id)
  }
}

emailContacts.post('/e-communication/contact/archive', async c => {
  const { contacts } = await bodyOf(c, { contacts: is.listOf(is.number) })
  // The maps and sets are keyed by numbers, and a numeric string wouldn't match a key.
  archive(c, contacts.map(Number))
  return c.json({ success: true })
})

emailContacts.post('/e-communication/contact/:id/:uuid/archive', c => {
  const contact = contactAt(c)
  if (contact) archive(c, [contact.id])
  return c.json({ success: !!contact })
})

/** Adds sample contacts: `/sample/contacts?number=10000`. */
emailContacts.get('/sample/contacts', c => {
  // Contacts are stored by id, so one with an id already in use replaces the earlier contact.
  for (const contact of sampleContacts(numberIn(c, 'number', [1, 10_000], 10_000), 100_001)) storeContact(c, contact)
  return c.redirect('/')
})
