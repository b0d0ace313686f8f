import { getScheduled, getSubscription, queuedMessages } from '../ECommunicationData'
import type { QueuedMessage } from '../records'

async function listsOf({ scheduleid, subscribableid }: QueuedMessage): Promise<number[]> {
  const plan = scheduleid
    ? (await getScheduled(scheduleid))?.schedule
    : (await getSubscription(subscribableid))?.subscription
  return plan?.segments ?? []
}

/** The titles of the e-mails that wait for their time to go to a mailing list, if that can be known. */
export async function emailsFor(list: number): Promise<string[] | undefined> {
  const waiting = (await queuedMessages({ page: 1, sort: 'scheduledDelivery', dir: 'asc' }))?.messages
  if (!waiting) return undefined
  const lists = await Promise.all(waiting.map(listsOf))
  const titles = waiting.filter((_, place) => lists[place]!.map(String).includes(String(list))).map(one => one.title)
  return [...new Set(titles)]
}
