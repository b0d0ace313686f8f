/*
 * Maps records to plain row objects: a contact is active with status 1, a list while it is
 * published.
 */
import { formatNumber } from '@/ui/format/texts'
import type { EmailContact, MailingList } from '../records'

// What the rows of contacts and mailing lists show.

export const contactRow = ({ email, firstname, lastname, status }: EmailContact) => ({
  name: `${firstname} ${lastname}`,
  isPerson: true,
  detail: email,
  active: status === 1,
})

/**
 * Has no `isPerson` or `detail`, which tells it from a contact's row.
 */
export const listRow = ({ name, memberCount, isPublished }: MailingList) => ({
  name: `${name} (${formatNumber(memberCount)})`,
  active: isPublished,
})
