import { langDoc } from '@/session/LangService'
import { queuedMessages } from '../ECommunicationData'
import { plannedRecipients } from '../recipients/planned'

/**
 * Tells which scheduled e-mails the members of a mailing list lose without it; an empty text if there are none. Nothing:
 * they can't be loaded.
 */
export async function lostEmails(listId: number): Promise<string | undefined> {
  const all = (await queuedMessages({ page: 1, sort: 'scheduledDelivery', dir: 'asc' }))?.messages
  if (!all) return undefined
  // Only those of a series say how many lists they go to.
  const emails = all.filter(({ subscriptionid, sizeOfSegments }) => !subscriptionid || sizeOfSegments)
  const recipients = await Promise.all(emails.map(plannedRecipients))
  const toList = emails.filter((_, index) => recipients[index]?.segments.map(String).includes(String(listId)))
  const titles = new Set(toList.map(({ title }) => title))
  return titles.size ? [langDoc.eCommunication.segment.delete.losesEmails, ...titles].join('\n') : ''
}
