import type { ReviewStatus } from '@/email/records'
import { settingsOf, type Call } from '../../world'
import { examine } from '../shares/compliance'
import { optOut, reachedBy } from './audience'
import { campaignsOf, type Campaigns, type Sending, type Subscribed } from './campaigns'
import { engagement, READ_WITHIN } from './engagement'
import { advanceSeries, nextIssue, seriesWith } from './library'

// What happens to scheduled e-mails over time.

/** Sends what is due by now. Every request for e-mails starts with this. */
export function letTimePass(c: Call) {
  const state = campaignsOf(c)
  for (const sending of [...state.waiting.values()].sort((a, b) => a.deliverOn - b.deliverOn))
    updateSending(c, state, sending)
  for (const subscribed of state.subscriptions.values()) sendIssues(c, state, subscribed)
  applyOptOuts(c, state)
}

/** People who opted out before this moment get no more e-mails. */
function applyOptOuts(c: Call, { sent }: Campaigns, by = Date.now()) {
  for (const email of sent) {
    if (email.allRead || email.failure) continue
    for (const contact of email.to) if (engagement(email, contact, by).unsubscribed) optOut(c, contact.email)
    email.allRead = email.at + READ_WITHIN < by
  }
}

/** Moves the account's e-mails into the past, as if this time had passed. */
export function skipTime(c: Call, time: number) {
  letTimePass(c)
  const { sendings, subscriptions, sent } = campaignsOf(c)
  for (const sending of sendings.values()) {
    sending.deliverOn -= time
    if (sending.submitted) sending.submitted -= time
  }
  for (const subscribed of subscriptions.values()) subscribed.sentUntil -= time
  for (const email of sent) email.at -= time
  advanceSeries(c, time)
}

/** Customised e-mails to many people are reviewed. */
export function needsReview(c: Call, sending: Sending): boolean {
  const { advisorEditingReviewEngine, advisorEditingReviewMinimumRecipients: enough = Infinity } =
    settingsOf(c).entTools?.eCommunicationSettings ?? {}
  const reviewed = advisorEditingReviewEngine === 'zozivido' && sending.customizationid !== ''
  return reviewed && reachedBy(c, sending).length >= enough
}

/** Length of a review, in ms. */
export const REVIEW = 30_000

const inReview: ReviewStatus[] = ['initialized', 'reviewPending', 'revisionPending']
const heldBack = ['UNAPPROVED', 'REJECTED', 'REVISION REQUIRED', '']

function updateSending(c: Call, state: Campaigns, sending: Sending) {
  const now = Date.now()
  const { scheduleid, ecommid, submitted, deliverOn } = sending
  const decided = (submitted ?? Infinity) + REVIEW
  if (now >= decided) {
    sending.reviewStatus = reviewResult(state, sending)
    sending.submitted = undefined
  }
  if (now < deliverOn || sending.holdForUserInput) return
  if (inReview.includes(sending.reviewStatus) || (decided > deliverOn && decided !== Infinity)) {
    sending.holdForUserInput = true
    return
  }
  if (sending.disposition !== undefined && heldBack.includes(sending.disposition)) return

  applyOptOuts(c, state, deliverOn)
  const to = reachedBy(c, sending)
  const failure =
    sending.failure ?? (sending.reviewStatus === 'denied' ? 'cspDenied' : to.length ? undefined : 'maxAttempt')
  state.waiting.delete(scheduleid)
  state.sent.push({ id: scheduleid, ecommid, scheduleid, at: deliverOn, to, failure })
}

/** Sends the issues of a series that are due, to its current recipients. */
function sendIssues(c: Call, state: Campaigns, subscribed: Subscribed) {
  const { sent } = state
  const now = Date.now()
  const { subscribableid, active, sentUntil } = subscribed
  const series = seriesWith(subscribableid)!
  for (let issue = nextIssue(c, series, sentUntil); issue && issue.at <= now; issue = nextIssue(c, series, issue.at)) {
    applyOptOuts(c, state, issue.at)
    const to = active ? reachedBy(c, subscribed) : []
    if (to.length)
      sent.push({ id: `${issue.ecommid}-${sent.length}`, ecommid: issue.ecommid, scheduleid: '', at: issue.at, to })
  }
  subscribed.sentUntil = now
}

/** The review refuses some words, and asks for a revision of others. */
function reviewResult({ customizations }: Campaigns, { customizationid }: Sending): ReviewStatus {
  const { subject = '', collection = [] } = customizations.get(customizationid) ?? {}
  const words = [subject, ...collection.map(({ value = '' }) => value)].join(' ').replace(/<[^>]*>/g, '')
  const { disposition } = examine(words)
  return disposition === 'rejected' ? 'denied' : disposition === 'unapproved' ? 'revisionPending' : 'approved'
}
