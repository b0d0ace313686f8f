import { queuedMessages } from '../ECommunicationData'
import { plannedRecipients } from '../recipients/planned'

/** Answers the titles of the scheduled e-mails to a mailing list, or nothing when they can't be loaded. */
export async function scheduledTitles(listId: number): Promise<string[] | undefined> {
  const emails = (await queuedMessages({ page: 1, sort: 'scheduledDelivery', dir: 'asc' }))?.messages
  if (!emails) return undefined
  const recipients = await Promise.all(emails.map(plannedRecipients))
  const toList = emails.filter((_, place) => recipients[place]?.segments.map(String).includes(String(listId)))
  return [...new Set(toList.map(({ title }) => title))]
}
