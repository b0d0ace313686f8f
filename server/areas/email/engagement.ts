import type { EmailContact, Recipient } from '@/email/records'
import { randomOf } from '../../pictures/random'
import { DAY } from '../../sample/dates'

/** People read an e-mail within this time or not at all. */
export const READ_WITHIN = 2 * DAY

/** Some people opt out when they have read an e-mail. */
const optsOut = ({ id }: EmailContact) => randomOf(`opts-out-${id}`)() < 0.05

/** What a recipient had done with an e-mail up to a moment. */
export function engagement(
  { id, at }: { id: string; at: number },
  contact: EmailContact,
  by: number = Date.now(),
): Recipient {
  const random = randomOf(`${id}-${contact.id}`)
  const isBounced = random() < 0.04
  const hasRead = !isBounced && random() < 0.62 && at + random() * READ_WITHIN < by
  return {
    ...contact,
    openCount: hasRead ? 1 + Math.floor(random() * 3) : 0,
    clickCount: hasRead && random() < 0.4 ? 1 + Math.floor(random() * 2) : 0,
    unsubscribed: hasRead && optsOut(contact) ? 1 : 0,
    retryCount: isBounced ? 3 : 0,
  }
}
