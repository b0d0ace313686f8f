import { randomUUID } from 'node:crypto'
import { fields } from '@/email/customizing/slots'
import type { RecipientIds } from '@/email/ECommunicationData'
import type { Customization, EmailContact, FailureReason, QueuedMessage, ReviewStatus } from '@/email/records'
import { DAY } from '../../sample/dates'
import { singleEmails } from '../../sample/email/library'
import { sampleSendings, sampleSubscriptions } from '../../sample/email/sendings'
import { perAccount, settingsOf, type Call } from '../../world'
import { examine } from '../shares/compliance'
import { isNewToEmail, optOut, reachedBy } from './audience'
import { engagement, READ_WITHIN } from './engagement'
import { advanceSeries, nextIssue, seriesWith, singleWith } from './library'

/** The scheduled and sent e-mails of each account, and what happens to them over time. */

/** A single e-mail, not part of a series. */
export interface Sending extends RecipientIds {
  scheduleid: string
  ecommid: string
  customizationid: string
  deliverOn: number
  reviewStatus: ReviewStatus
  /** When the review started. */
  submitted?: number
  disposition?: NonNullable<QueuedMessage['complianceResult']>['disposition']
  /** Its time came before the review was done. */
  holdForUserInput: boolean
  doNotDisplay: boolean
  /** Why it will fail when its time comes. */
  failure?: FailureReason
}

export interface Subscribed extends RecipientIds {
  subscriptionid: string
  subscribableid: string
  active: boolean
  /** All issues up to this moment have been sent. */
  sentUntil: number
}

/** An e-mail that was sent, or failed. */
export interface Sent {
  id: string
  ecommid: string
  scheduleid: string
  at: number
  to: EmailContact[]
  failure?: FailureReason
  /** Nobody will read it from now on. */
  allRead?: boolean
}

interface Campaigns {
  waiting: Map<string, Sending>
  /** Includes those that were sent, because they can be sent again. */
  sendings: Map<string, Sending>
  subscriptions: Map<string, Subscribed>
  customizations: Map<string, Customization>
  /** Changed since their e-mail was scheduled. */
  edited: Set<string>
  bookmarks: Set<string>
  sent: Sent[]
}

const greetingOnly = (greeting: string) =>
  fields.map(name => ({ key: `[${name}]`, ...(name === 'editSalutation' && { value: greeting }) }))

export const campaignsOf = perAccount<Campaigns>(account => {
  const state: Campaigns = {
    waiting: new Map(),
    sendings: new Map(),
    subscriptions: new Map(),
    customizations: new Map(),
    edited: new Set(),
    bookmarks: new Set(singleEmails.filter(({ bookmarked }) => bookmarked).map(({ id }) => id)),
    sent: [],
  }
  if (isNewToEmail(account)) return { ...state, bookmarks: new Set() }
  const now = Date.now()
  for (const { ecommid, days, lists, reviewStatus = '', disposition, greeting, failure } of sampleSendings) {
    const customizationid = greeting ? randomUUID() : ''
    const sending: Sending = {
      scheduleid: randomUUID(),
      ecommid,
      customizationid,
      contacts: [],
      segments: lists,
      // The client offers quarters of an hour.
      deliverOn: Math.floor((now + days * DAY) / 900_000) * 900_000,
      reviewStatus,
      disposition,
      holdForUserInput: reviewStatus !== '' && days < 0,
      doNotDisplay: false,
      failure,
    }
    if (greeting) {
      const subject = `${singleWith(ecommid)!.en[0]} · Northlight`
      state.customizations.set(customizationid, {
        customizationid,
        reviewStatus,
        subject,
        collection: greetingOnly(greeting),
      })
    }
    addSending(state, sending)
  }
  for (const { id, lists, contacts = [], off } of sampleSubscriptions)
    state.subscriptions.set(id, {
      subscriptionid: randomUUID(),
      subscribableid: id,
      active: !off,
      contacts,
      segments: lists,
      sentUntil: now - 60 * DAY,
    })
  return state
})

export function addSending(state: Campaigns, sending: Sending) {
  state.waiting.set(sending.scheduleid, sending)
  state.sendings.set(sending.scheduleid, sending)
}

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
  for (const one of sent) {
    if (one.allRead || one.failure) continue
    for (const contact of one.to) if (engagement(one, contact, by).unsubscribed) optOut(c, contact.id)
    one.allRead = one.at + READ_WITHIN < by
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
  for (const one of sent) one.at -= time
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
  const one = seriesWith(subscribableid)!
  for (let issue = nextIssue(c, one, sentUntil); issue && issue.at <= now; issue = nextIssue(c, one, issue.at)) {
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
