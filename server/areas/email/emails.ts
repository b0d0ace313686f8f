import { randomUUID } from 'node:crypto'
import type { RecipientIds, ScheduleWish } from '@/email/ECommunicationData'
import type { Customization, EmailMessage, QueuedMessage, ScheduledMessage, Subscription } from '@/email/records'
import { series, singleEmails } from '../../sample/email/library'
import { area, type Call } from '../../world'
import { audienceOf } from './audience'
import { campaignsOf, needsReview, addSending, REVIEW, skipTime, type Sending, type Subscribed } from './campaigns'
import { categoriesOf, libraryRow, nextIssue, seriesWith, singleMessage, singleWith, type Issue } from './library'
import { previewPage } from './preview'

/** The organisation's e-mails, and what the user does with them. */
export const emails = area()

const iso = (moment?: number) => (moment ? new Date(moment).toISOString() : '')
const emptyRow = {
  subscriptionid: '',
  scheduleid: '',
  active: false,
  bookmarked: false,
  sizeOfContacts: 0,
  sizeOfSegments: 0,
}

function seriesRow(c: Call, subscribableid: string, issue?: Issue): EmailMessage {
  const one = seriesWith(subscribableid)!
  const own = campaignsOf(c).subscriptions.get(subscribableid)
  const next = issue ?? nextIssue(c, one, Date.now())
  return {
    ...libraryRow(c, one, next),
    ...emptyRow,
    subscriptionid: own?.subscriptionid ?? '',
    active: own?.active ?? !one.ended,
    scheduledDelivery: iso(next?.at),
    sizeOfContacts: own?.contacts.length ?? 0,
    sizeOfSegments: own?.segments.length ?? 0,
  }
}

function singleRow(c: Call, ecommid: string): EmailMessage {
  const { waiting, bookmarks } = campaignsOf(c)
  const own = [...waiting.values()].filter(one => one.ecommid === ecommid).sort((a, b) => a.deliverOn - b.deliverOn)[0]
  return {
    ...libraryRow(c, singleWith(ecommid)!),
    ...emptyRow,
    scheduleid: own?.scheduleid ?? '',
    active: !!own,
    scheduledDelivery: iso(own?.deliverOn),
    bookmarked: bookmarks.has(ecommid),
  }
}

function pageOf<T extends object>(c: Call, list: T[]): T[] {
  const { page = '1', size = '300', sort = '', dir } = c.req.query()
  const by = (item: T) => String((item as Record<string, unknown>)[sort] ?? '')
  const way = dir === 'asc' ? 1 : -1
  const from = (Number(page) - 1) * Number(size)
  return [...list].sort((a, b) => way * by(a).localeCompare(by(b))).slice(from, from + Number(size))
}

emails.get('/e-communication/messages', c => {
  const { frequency, categoryid, filterType } = c.req.query()
  const single = singleEmails.map(({ id }) => singleRow(c, id))
  const recurring = series.map(({ id }) => seriesRow(c, id))
  const all = frequency === 'onetime' ? single : frequency === 'recurring' ? recurring : [...single, ...recurring]
  const wanted = all
    .filter(row => !categoryid || row.categoryid?.includes(categoryid))
    .filter(row => !filterType || row.frequency === filterType)
  return c.json({ result: pageOf(c, wanted), total: wanted.length })
})

emails.get('/e-communication/message/schedule/types', c => c.json({ result: categoriesOf(c) }))

emails.post('/e-communication/message/schedule/bookmark/toggle', async c => {
  const { ecommid } = await c.req.json<{ ecommid: string }>()
  const { bookmarks } = campaignsOf(c)
  const status = !bookmarks.delete(ecommid)
  if (status) bookmarks.add(ecommid)
  return c.json({ status })
})

// Series.

emails.get('/e-communication/message/subscription/:id', c => {
  const one = seriesWith(c.req.param('id'))
  if (!one) return c.json({})
  const { title, description, image } = libraryRow(c, one)
  const next = nextIssue(c, one, Date.now())
  const planned = next ? [next, nextIssue(c, one, next.at)!] : []
  const own = campaignsOf(c).subscriptions.get(one.id)
  return c.json({
    subscribable: { title, description, thumbnail: image, status: one.ended ? 'inactive' : 'active' },
    message: planned.map(issue => seriesRow(c, one.id, issue)),
    subscription: own && { active: own.active, contacts: own.contacts, segments: own.segments },
  } satisfies Subscription)
})

emails.post('/e-communication/message/subscribe/upsert', async c => {
  const { ecommid, contacts, segments, active } = await c.req.json<
    RecipientIds & { ecommid: string; active: boolean }
  >()
  const one = seriesWith(ecommid)
  if (!one || one.ended) return c.json({ success: false })
  const { subscriptions } = campaignsOf(c)
  const before: Subscribed = subscriptions.get(ecommid) ?? {
    subscriptionid: randomUUID(),
    subscribableid: ecommid,
    active,
    contacts,
    segments,
    sentUntil: Date.now(),
  }
  subscriptions.set(ecommid, { ...before, contacts, segments, active })
  return c.json({ success: true })
})

// Single e-mails.

emails.get('/e-communication/message/scheduled/:id', c => {
  const { sendings, customizations } = campaignsOf(c)
  const sending = sendings.get(c.req.param('id'))
  const message = sending && singleMessage(c, sending.ecommid)
  if (!message) return c.body('')
  const { contacts, segments, deliverOn, reviewStatus, disposition, holdForUserInput, customizationid } = sending
  const customization = customizations.get(customizationid)
  return c.json({
    schedule: {
      active: true,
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

emails.post('/e-communication/message/schedule/upsert', async c => {
  const wish = await c.req.json<Omit<ScheduleWish, 'deliverOn'> & { deliverOn: string }>()
  const { ecommid, scheduleid = '', customizationid, contacts, segments, active, sendNow, isDuplicateHistory } = wish
  const state = campaignsOf(c)
  const before = isDuplicateHistory ? undefined : state.waiting.get(scheduleid)
  const deliverOn = sendNow ? Date.now() + SOON : Date.parse(wish.deliverOn)
  if (scheduleid && !before && !isDuplicateHistory) return c.json({ successSubmission: false })
  if (!active) return c.json({ successSubmission: state.waiting.delete(scheduleid) })

  const { days: [, until] = [0, Infinity], reviewedFor = Infinity } = singleWith(ecommid) ?? {}
  const inDays = (deliverOn - Date.now()) / 86_400_000
  if (!singleWith(ecommid) || !(inDays >= 0) || inDays > until) return c.json({ successSubmission: false })

  const sending: Sending = {
    scheduleid: before?.scheduleid ?? randomUUID(),
    ecommid,
    customizationid,
    contacts,
    segments,
    deliverOn,
    reviewStatus: '',
    holdForUserInput: false,
    doNotDisplay: false,
    failure: inDays > reviewedFor ? 'complianceExpiration' : undefined,
  }
  const isApproved = before?.reviewStatus === 'approved' && !state.edited.has(customizationid)
  const cspSubmission = !isApproved && needsReview(c, sending)
  if (cspSubmission) Object.assign(sending, { reviewStatus: 'initialized', submitted: Date.now() })
  else if (isApproved) sending.reviewStatus = 'approved'
  // An e-mail for now goes out when it is approved.
  if (cspSubmission && sendNow) sending.deliverOn += REVIEW
  state.edited.delete(customizationid)
  addSending(state, sending)
  return c.json({ successSubmission: true, cspSubmission })
})

emails.post('/e-communication/message/schedule/:id/donotdisplay', c => {
  const sending = campaignsOf(c).waiting.get(c.req.param('id'))
  if (sending) sending.doNotDisplay = true
  return c.json({ success: !!sending })
})

emails.post('/e-communication/message/customization/upsert', async c => {
  const { isSavedCustomization, ...sent } = await c.req.json<Customization & { isSavedCustomization?: boolean }>()
  const { customizations, edited } = campaignsOf(c)
  // Sent e-mails keep their words, so an e-mail that is sent again gets a copy.
  const customizationid = isSavedCustomization ? randomUUID() : sent.customizationid || randomUUID()
  customizations.set(customizationid, { ...sent, customizationid, reviewStatus: '' })
  edited.add(customizationid)
  return c.json({ success: true, customizationid })
})

/** Previews aren't stored, so there is nothing to delete. */
emails.post('/e-communication/message/customization/emptyPreview', c => c.json({}))

emails.get('/e-communication/message/previewLink/:id', c =>
  c.json(`/e-communication/preview/${encodeURIComponent(c.req.param('id'))}`),
)

emails.get('/e-communication/preview/:id', c => {
  const own = campaignsOf(c).customizations.get(c.req.query('customizationid') ?? '')
  const message = singleMessage(c, c.req.param('id'))
  return message ? previewPage(c, message, own) : c.notFound()
})

emails.get('/e-communication/message/:id', c => {
  const message = singleMessage(c, c.req.param('id'))
  return message ? c.json(message) : c.body('')
})

// Scheduled e-mails.

emails.get('/e-communication/messages/queued', c => {
  const { waiting, subscriptions } = campaignsOf(c)
  const single = [...waiting.values()]
    .filter(({ doNotDisplay }) => !doNotDisplay)
    .map(({ scheduleid, ecommid, deliverOn, reviewStatus, disposition, ...sending }): QueuedMessage => ({
      ...singleRow(c, ecommid),
      scheduleid,
      scheduledDelivery: iso(deliverOn),
      reviewStatus,
      holdForUserInput: sending.holdForUserInput,
      ...(disposition !== undefined && { complianceResult: { disposition } }),
      doNotDisplay: false,
      customizationid: sending.customizationid,
    }))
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
  return c.json({ messages: pageOf(c, all), total: all.length })
})

/** A deleted list gets no more e-mails. */
emails.delete('/e-communication/list/:id/delete', c => {
  const id = Number(c.req.param('id'))
  const { sendings, subscriptions } = campaignsOf(c)
  for (const plan of [...sendings.values(), ...subscriptions.values()])
    plan.segments = plan.segments.filter(list => Number(list) !== id)
  return c.json({ success: audienceOf(c).lists.delete(id) })
})

const HOUR = 3_600_000

/** Lets time pass for e-mails: `/sample/later?hours=48`. */
emails.get('/sample/later', c => {
  skipTime(c, (Number(c.req.query('hours')) || 1) * HOUR)
  return c.redirect('/')
})
