import { getScheduled, getSubscription, queuedMessages } from '../ECommunicationData'
import type { QueuedMessage } from '../records'

async function listsOf({ scheduleid, subscribableid }: QueuedMessage): Promise<number[]> {
  const plan = scheduleid
    ? (await getScheduled(scheduleid))?.schedule
    : (await getSubscription(subscribableid))?.subscription
  return plan?.segments ?? []
}

/** Answers the titles of the scheduled e-mails to a mailing list, or nothing when they can't be loaded. */
export async function scheduledTitles(listId: number): Promise<string[] | undefined> {
  const emails = (await queuedMessages({ page: 1, sort: 'scheduledDelivery', dir: 'asc' }))?.messages
  if (!emails) return undefined
  const lists = await Promise.all(emails.map(listsOf))
  const toList = emails.filter((_, place) => lists[place]!.map(String).includes(String(listId)))
  return [...new Set(toList.map(({ title }) => title))]
}
