import type { Call } from '../../world'
import { optOut, reachedBy } from './audience'
import { campaignsOf, waitingIn, type Campaigns, type Sending, type Subscribed } from './campaigns'
import { engagement, READ_WITHIN } from './engagement'
import { advanceSeries, nextIssue, seriesWith } from './library'
import { endReview, mayGoOut, reviewDue } from './review'

// What happens to scheduled e-mails over time.

/** Sends what is due by now. Every request for e-mails starts with this. */
export function letTimePass(c: Call) {
  const state = campaignsOf(c)
  for (const sending of waitingIn(state).sort((a, b) => a.due - b.due)) updateSending(c, state, sending)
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
    sending.due -= time
    if (sending.submitted) sending.submitted -= time
  }
  for (const subscribed of subscriptions.values()) subscribed.sentUntil -= time
  for (const email of sent) email.at -= time
  advanceSeries(c, time)
}

function updateSending(c: Call, state: Campaigns, sending: Sending) {
  const isDue = () => Date.now() >= sending.due && !sending.holdForUserInput
  if (isDue()) reviewDue(c, sending)
  const isLate = endReview(c, sending)
  const isDenied = sending.reviewStatus === 'denied'
  // Until the user removes a denied e-mail, it stays in the list, where they can still read their words.
  if (!isDue() || (isDenied && !sending.doNotDisplay)) return
  if (!isDenied && (isLate || !mayGoOut(sending))) {
    sending.holdForUserInput = sending.reviewStatus !== ''
    return
  }

  const { scheduleid, ecommid, customizationid, due } = sending
  applyOptOuts(c, state, due)
  const to = reachedBy(c, sending)
  const failure = sending.failure ?? (isDenied ? 'cspDenied' : to.length ? undefined : 'maxAttempt')
  sending.state = 'sent'
  state.sent.push({ id: scheduleid, ecommid, scheduleid, customizationid, at: due, to, failure })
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
    const id = `${issue.ecommid}-${sent.length}`
    if (to.length) sent.push({ id, ecommid: issue.ecommid, scheduleid: '', customizationid: '', at: issue.at, to })
  }
  subscribed.sentUntil = now
}
