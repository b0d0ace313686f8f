/*
 * Shows a series with its next two issues, and stores who receives it. An account has at most one
 * subscription per series, under the id of the series. Saving sends nothing; `sentUntil` marks the
 * point from which later issues are due.
 */
import { randomUUID } from 'node:crypto'
import type { Subscription } from '@/email/records'
import * as is from '../../is'
import { bodyOf } from '../../request'
import { area } from '../../world'
import { campaignsOf, type Subscribed } from './campaigns'
import { seriesRow } from './emailRows'
import { libraryRow, nextIssue, seriesWith } from './library'

/** Series of e-mails, to which the user subscribes contacts and lists. */
export const subscriptions = area()

subscriptions.get('/e-communication/message/subscription/:id', c => {
  const series = seriesWith(c.req.param('id'))
  if (!series) return c.json({})
  const { title, description, image } = libraryRow(c, series)
  const next = nextIssue(c, series, Date.now())
  // The second issue is looked up from the moment of the first. Without a next issue, the list is
  // empty.
  const planned = next ? [next, nextIssue(c, series, next.at)!] : []
  const own = campaignsOf(c).subscriptions.get(series.id)
  return c.json({
    subscribable: { title, description, thumbnail: image, status: series.ended ? 'inactive' : 'active' },
    message: planned.map(issue => seriesRow(c, series.id, issue)),
    subscription: own && { active: own.active, contacts: own.contacts, segments: own.segments },
  } satisfies Subscription)
})

subscriptions.post('/e-communication/message/subscribe/upsert', async c => {
  const { ecommid, contacts, segments, active } = await bodyOf(c, {
    ecommid: is.text,
    contacts: is.listOf(is.number),
    segments: is.listOf(is.number),
    active: is.flag,
  })
  const series = seriesWith(ecommid)
  if (!series || series.ended) return c.json({ success: false })
  const { subscriptions } = campaignsOf(c)
  // A new subscription starts at this moment, so earlier issues aren't sent after the fact.
  const before: Subscribed = subscriptions.get(ecommid) ?? {
    subscriptionid: randomUUID(),
    subscribableid: ecommid,
    active,
    contacts,
    segments,
    sentUntil: Date.now(),
  }
  // An existing subscription keeps its `subscriptionid` and `sentUntil`, so changing the
  // recipients doesn't repeat issues. An inactive one stays stored, with its lists.
  subscriptions.set(ecommid, { ...before, contacts, segments, active })
  return c.json({ success: true })
})
