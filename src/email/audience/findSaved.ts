/*
 * Finds the contact or list that agrees with a form in its own fields as well as in its
 * memberships. Each function picks the first record with matching fields, then asks for its
 * memberships in a second request and compares their ids; if these differ, the answer is null. A
 * `known` record narrows the choice to its id.
 */
import { contains, sameIds } from '../comparing'
import { detailsOf } from '../contactFields'
import {
  getContacts,
  getContactSegments,
  getSegments,
  getSegmentSelected,
  type ContactForm,
  type KnownContact,
  type KnownSegment,
  type SegmentForm,
} from '../ECommunicationData'

// These look for a contact or a list that is as a form says. Null: there is none; undefined: the server can't be asked.

const idsOf = (records: { id: number }[]) => records.map(({ id }) => id)

export async function findContact(
  { active, segments, ...form }: ContactForm,
  known?: KnownContact,
): Promise<KnownContact | null | undefined> {
  const contacts = (await getContacts({ page: 1 }, form.email))?.result
  if (!contacts) return undefined
  // Without `known` the status is ignored. With it, `active` true needs status 1 and false needs
  // another status.
  const isMeant = ({ id, status }: (typeof contacts)[number]) =>
    !known || (id === known.id && (status === 1) === active)
  const contact = contacts.find(one => isMeant(one) && contains(one, detailsOf(form)))
  if (!contact) return null
  const lists = (await getContactSegments(contact.id, contact.uuid))?.result
  if (!lists) return undefined
  return sameIds(idsOf(lists), segments) ? contact : null
}

export async function findSegment(
  { members, ...form }: SegmentForm,
  known?: KnownSegment,
): Promise<KnownSegment | null | undefined> {
  const lists = (await getSegments())?.result
  if (!lists) return undefined
  const list = lists.find(one => (!known || one.id === known.id) && contains(one, form))
  if (!list) return null
  const contacts = (await getSegmentSelected(list.alias))?.result
  if (!contacts) return undefined
  return sameIds(idsOf(contacts), members) ? list : null
}
