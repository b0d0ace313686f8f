import { contains, sameIds, sortedIds } from '../comparing'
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

export async function findContact({ segments, ...form }: ContactForm): Promise<KnownContact | null | undefined> {
  const contacts = (await getContacts({ page: 1 }, form.email))?.result
  if (!contacts) return undefined
  const contact = contacts.find(one => contains(one, detailsOf(form)))
  if (!contact) return null
  const lists = (await getContactSegments(contact.id, contact.uuid))?.result
  return lists && (sameIds(sortedIds(lists), segments) ? contact : null)
}

export async function findSegment({ members, ...form }: SegmentForm): Promise<KnownSegment | null | undefined> {
  const lists = (await getSegments())?.result
  if (!lists) return undefined
  const list = lists.find(one => contains(one, form))
  if (!list) return null
  const contacts = (await getSegmentSelected(list.alias))?.result
  return contacts && (sameIds(sortedIds(contacts), members) ? list : null)
}
