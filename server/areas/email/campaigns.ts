import { randomUUID } from 'node:crypto'
import { fields } from '@/email/customizing/slots'
import type { RecipientIds } from '@/email/ECommunicationData'
import type { Customization, EmailContact, FailureReason, QueuedMessage, ReviewStatus } from '@/email/records'
import { DAY } from '../../sample/dates'
import { singleEmails } from '../../sample/email/library'
import { sampleSendings, sampleSubscriptions } from '../../sample/email/sendings'
import { languageOf } from '../../sample/person'
import { perAccount } from '../../world'
import { isNewToEmail } from './audience'
import { MORNING, singleWith } from './library'

// The scheduled and sent e-mails of each account.

/** A single e-mail, not part of a series. */
export interface Sending extends RecipientIds {
  scheduleid: string
  ecommid: string
  customizationid: string
  state: 'waiting' | 'sent' | 'cancelled'
  /** The time that the user has chosen. "Send Soon" doesn't change it. */
  deliverOn: number
  /** When it goes out. */
  due: number
  /** The organisation's review of customised e-mails to many people. */
  reviewStatus: ReviewStatus
  /** The compliance check of other e-mails. */
  disposition?: NonNullable<QueuedMessage['complianceResult']>['disposition']
  /** When the review or the check started. */
  submitted?: number
  /** What it will say, because the words haven't changed since the last time. */
  verdict?: Pick<Sending, 'reviewStatus' | 'disposition'>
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
  customizationid: string
  at: number
  to: EmailContact[]
  failure?: FailureReason
  /** Nobody will read it from now on. */
  allRead?: boolean
}

export interface Campaigns {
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
    sendings: new Map(),
    subscriptions: new Map(),
    customizations: new Map(),
    edited: new Set(),
    bookmarks: new Set(singleEmails.filter(({ bookmarked }) => bookmarked).map(({ id }) => id)),
    sent: [],
  }
  if (isNewToEmail(account)) return { ...state, bookmarks: new Set() }
  const now = Date.now()
  const lang = languageOf(account)
  for (const { ecommid, days, lists, reviewStatus = '', disposition, greeting, failure } of sampleSendings) {
    const customizationid = greeting ? randomUUID() : ''
    const deliverOn = (Math.floor(now / DAY) + days) * DAY + MORNING
    const sending: Sending = {
      scheduleid: randomUUID(),
      ecommid,
      customizationid,
      contacts: [],
      segments: lists,
      state: 'waiting',
      deliverOn,
      due: deliverOn,
      reviewStatus,
      disposition,
      holdForUserInput: reviewStatus !== '' && days < 0,
      doNotDisplay: !!failure,
      failure,
    }
    if (greeting) {
      const subject = `${singleWith(ecommid)![lang][0]} · Northlight`
      state.customizations.set(customizationid, {
        customizationid,
        reviewStatus,
        subject,
        collection: greetingOnly(greeting[lang === 'fr' ? 1 : 0]),
      })
    }
    state.sendings.set(sending.scheduleid, sending)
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

export const waitingIn = ({ sendings }: Campaigns) => [...sendings.values()].filter(({ state }) => state === 'waiting')
