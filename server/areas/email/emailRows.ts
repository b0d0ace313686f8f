/*
 * Builds each list row in three layers: the library's data for the e-mail, then neutral defaults,
 * then what the user's campaigns add. The order of the spreads matters, because later values
 * replace earlier ones. Series take their plans from subscriptions, single e-mails from waiting
 * sendings.
 */
import type { EmailMessage } from '@/email/records'
import type { Call } from '../../world'
import { campaignsOf, waitingIn, type Sending } from './campaigns'
import { libraryRow, nextIssue, seriesWith, singleWith, type Issue } from './library'

// Rows of the client's e-mail lists, with what the user has planned.

export const iso = (moment?: number) => (moment ? new Date(moment).toISOString() : '')
const emptyRow = {
  subscriptionid: '',
  scheduleid: '',
  active: false,
  bookmarked: false,
  sizeOfContacts: 0,
  sizeOfSegments: 0,
}

/**
 * The id must belong to a known series. Without a given issue, the next one after now is used;
 * without a subscription, the row is active unless the series has ended.
 */
export function seriesRow(c: Call, subscribableid: string, issue?: Issue): EmailMessage {
  const series = seriesWith(subscribableid)!
  const own = campaignsOf(c).subscriptions.get(subscribableid)
  const next = issue ?? nextIssue(c, series, Date.now())
  return {
    ...libraryRow(c, series, next),
    ...emptyRow,
    subscriptionid: own?.subscriptionid ?? '',
    active: own?.active ?? !series.ended,
    scheduledDelivery: iso(next?.at),
    sizeOfContacts: own?.contacts.length ?? 0,
    sizeOfSegments: own?.segments.length ?? 0,
  }
}

/** An e-mail that was refused, or that missed its time, waits for the user. */
const willGoOut = ({ due, disposition = '', reviewStatus }: Sending) =>
  due > Date.now() &&
  !['REJECTED', 'REVISION REQUIRED', 'denied', 'revisionPending'].includes(disposition || reviewStatus)

/**
 * Refused and missed sendings still count as active, but the date and id come from the earliest
 * one that will go out.
 */
export function singleRow(c: Call, ecommid: string): EmailMessage {
  const campaigns = campaignsOf(c)
  const own = waitingIn(campaigns).filter(sending => sending.ecommid === ecommid)
  const next = own.filter(willGoOut).sort((a, b) => a.due - b.due)[0]
  return {
    ...libraryRow(c, singleWith(ecommid)!),
    ...emptyRow,
    scheduleid: next?.scheduleid ?? '',
    active: own.length > 0,
    scheduledDelivery: iso(next?.due),
    bookmarked: campaigns.bookmarks.has(ecommid),
  }
}
