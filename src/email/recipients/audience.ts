import { formatNumber } from '@/ui/format/texts'
import type { EmailContact, MailingList } from '../records'

/** E-mails go to contacts and to mailing lists. */
export type Audience = EmailContact | MailingList

export const isContact = (entry: Audience) => 'email' in entry

/** A list has the number of its members behind its name. */
export const nameOf = (entry: Audience) =>
  isContact(entry) ? `${entry.firstname} ${entry.lastname}` : `${entry.name} (${formatNumber(entry.memberCount)})`

/** Others get no e-mails. */
export const isActive = (entry: Audience) => (isContact(entry) ? entry.status === 1 : entry.isPublished)
