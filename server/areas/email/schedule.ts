/*
 * Stores single e-mails that go out at a date, and lists them together with the coming issues of
 * subscribed series. A save builds a new `Sending`, lets the review rules mark it, and puts it in
 * the account's map, from which the other routes read. Nothing is sent here: a sending stays
 * `waiting` until time is applied to it elsewhere, through the `due` and `submitted` moments set
 * on saving.
 */
import { randomUUID } from 'node:crypto'
import type { QueuedMessage, ScheduledMessage } from '@/email/records'
import * as is from '../../is'
import { bodyOf, numberIn } from '../../request'
import { DAY, HOUR } from '../../sample/dates'
import { area } from '../../world'
import { campaignsOf, waitingIn, type Sending } from './campaigns'
import { iso, seriesRow, singleRow } from './emailRows'
import { singleMessage, singleWith } from './library'
import { emailPage } from './paging'
import { REVIEW, reviewSaved } from './review'
import { skipTime } from './sending'

/** Single e-mails with a date, and the list of everything that waits. */
export const schedule = area()

schedule.get('/e-communication/message/scheduled/:id', c => {
  const { sendings, customizations } = campaignsOf(c)
  const sending = sendings.get(c.req.param('id'))
  const message = sending && singleMessage(c, sending.ecommid)
  if (!message) return c.body('')
  const { contacts, segments, deliverOn, reviewStatus, disposition, holdForUserInput, customizationid } = sending
  const customization = customizations.get(customizationid)
  return c.json({
    schedule: {
      active: sending.state !== 'cancelled',
      isEdit: reviewStatus === 'revisionPending' || disposition === 'REVISION REQUIRED',
      contacts,
      segments,
      deliverOn: iso(deliverOn),
    },
    holdForUserInput,
    message,
    customization: customization && { ...customization, reviewStatus },
  } satisfies ScheduledMessage)
})

/** Time to take it back, in ms. */
const SOON = 5000

schedule.post('/e-communication/message/schedule/upsert', async c => {
  const wish = await bodyOf(c, {
    ecommid: is.text,
    scheduleid: is.optional(is.text),
    customizationid: is.text,
    contacts: is.listOf(is.number),
    segments: is.listOf(is.number),
    active: is.flag,
    sendNow: is.optional(is.flag),
    deliverOn: is.optional(is.nullable(is.date)),
    isDuplicateHistory: is.optional(is.flag),
  })
  const { ecommid, scheduleid = '', customizationid, contacts, segments, active, sendNow, isDuplicateHistory } = wish
  const campaigns = campaignsOf(c)
  // Only a waiting e-mail can be changed. A duplicate ignores the id it came with, so it gets a
  // new one below and leaves the original alone.
  const before = isDuplicateHistory ? undefined : waitingIn(campaigns).find(other => other.scheduleid === scheduleid)
  // A missing date becomes NaN. Comparisons with NaN are false, so `!(inDays >= 0)` below refuses
  // it, which `inDays < 0` would not. With `sendNow`, `due` doesn't depend on this date.
  const deliverOn = new Date(wish.deliverOn ?? NaN).getTime()
  const due = sendNow ? Date.now() + SOON : deliverOn
  if (scheduleid && !before && !isDuplicateHistory) return c.json({ successSubmission: false })
  // Cancelling comes before the checks of the date, so an e-mail can be taken back whatever date
  // the request has.
  if (!active) {
    if (before) before.state = 'cancelled'
    return c.json({ successSubmission: !!before })
  }

  // The latest date is the nearer of two limits. With `days` of [0, 30] and `reviewedFor` of 10,
  // an e-mail 12 days ahead is refused. A missing limit counts as Infinity.
  const { days: [, until] = [0, Infinity], reviewedFor = Infinity } = singleWith(ecommid) ?? {}
  const inDays = (due - Date.now()) / DAY
  if (!singleWith(ecommid) || !(inDays >= 0) || inDays > Math.min(until, reviewedFor))
    return c.json({ successSubmission: false })

  const sending: Sending = {
    scheduleid: before?.scheduleid ?? randomUUID(),
    ecommid,
    customizationid,
    contacts,
    segments,
    state: 'waiting',
    deliverOn,
    due,
    reviewStatus: '',
    holdForUserInput: false,
    doNotDisplay: false,
  }
  // Carries over the answer of an earlier review or begins a new one, which sets `submitted`. The
  // next line depends on that.
  reviewSaved(c, sending, before)
  // An e-mail for now goes out when it is approved.
  if (sending.submitted && sendNow) sending.due += REVIEW
  // On a change the id is the old one, so this replaces the waiting e-mail instead of adding a
  // second.
  campaigns.sendings.set(sending.scheduleid, sending)
  return c.json({ successSubmission: true, cspSubmission: !!sending.submitted })
})

// Hiding does more than shorten the list: a denied e-mail waits until it is hidden, and is then
// recorded among the sent ones as a failure.
schedule.post('/e-communication/message/schedule/:id/donotdisplay', c => {
  const sending = campaignsOf(c).sendings.get(c.req.param('id'))
  if (sending) sending.doNotDisplay = true
  return c.json({})
})

schedule.get('/e-communication/messages/queued', c => {
  const campaigns = campaignsOf(c)
  const { subscriptions, customizations } = campaigns
  const single = waitingIn(campaigns)
    .filter(({ doNotDisplay }) => !doNotDisplay)
    .map((sending): QueuedMessage => {
      const { scheduleid, due, reviewStatus, disposition, holdForUserInput, customizationid } = sending
      const row = singleRow(c, sending.ecommid)
      // An empty customised subject falls back to the library's. A disposition of '' means that a
      // review is under way, so it is passed on; only undefined leaves `complianceResult` out.
      return {
        ...row,
        subject: customizations.get(customizationid)?.subject || row.subject,
        scheduleid,
        scheduledDelivery: iso(due),
        reviewStatus,
        holdForUserInput,
        ...(disposition !== undefined && { complianceResult: { disposition } }),
        doNotDisplay: false,
        customizationid,
      }
    })
  const recurring = [...subscriptions.values()]
    .filter(({ active, contacts, segments }) => active && contacts.length + segments.length > 0)
    .map(({ subscribableid }) => seriesRow(c, subscribableid))
    .filter(({ scheduledDelivery }) => scheduledDelivery)
    .map((row): QueuedMessage => ({
      ...row,
      reviewStatus: '',
      holdForUserInput: false,
      doNotDisplay: false,
      customizationid: '',
    }))
  const all = [...single, ...recurring]
  // The total counts the whole list, not the page.
  return c.json({ messages: emailPage(c, all), total: all.length })
})

/** Lets time pass for e-mails: `/sample/later?hours=48`. */
schedule.get('/sample/later', c => {
  skipTime(c, numberIn(c, 'hours', [0, 10_000], 1) * HOUR)
  return c.redirect('/')
})
