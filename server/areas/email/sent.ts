/*
 * Answers with the history of sent e-mails and with the statistics of a single one. Both take the
 * account's `sent` list, ask `engagement` what each recipient did, and have `figures` add up those
 * rows. Failed e-mails are listed in the history but count in no figures.
 */
import type { EditableType, Recipient, SentMessage, SentStatistics, SentTotals } from '@/email/records'
import { area } from '../../world'
import { campaignsOf } from './campaigns'
import { engagement } from './engagement'
import { singleWith, titleOf } from './library'
import { pageOf } from './paging'

/** Sent e-mails and their statistics. */
export const sentEmails = area()

const countOf = <T>(list: T[], holds: (item: T) => boolean) => list.filter(holds).length

function figures(rows: Recipient[]) {
  // Somebody who opens an e-mail five times counts once here, whereas `clickCount` below adds up
  // all clicks.
  const opened = countOf(rows, ({ openCount }) => openCount > 0)
  // The rate is a percentage with two decimals: 1 opened of 3 gives round(3333.33) / 100 = 33.33.
  // Without rows it is 0 rather than NaN.
  return {
    openRate: rows.length ? Math.round((10_000 * opened) / rows.length) / 100 : 0,
    openCount: opened,
    sentCount: rows.length,
    clickCount: rows.reduce((sum, { clickCount }) => sum + clickCount, 0),
    bounceCount: countOf(rows, ({ retryCount }) => retryCount > 0),
    unsubscribedCount: countOf(rows, ({ unsubscribed }) => unsubscribed > 0),
  }
}

const typeOf = (ecommid: string): EditableType => singleWith(ecommid)?.type ?? 'fixed'

/** The client doesn't show who opened these. */
const hidesReaders = (ecommid: string) => ecommid === 'parents'

sentEmails.get('/e-communication/history', c => {
  const oldestFirst = c.req.query('dir') === 'asc'
  // Sorts a copy, because `sort` would reorder the account's own list.
  const all = [...campaignsOf(c).sent].sort((a, b) => (oldestFirst ? a.at - b.at : b.at - a.at))
  const result = pageOf(c, all, 300).map(({ id, ecommid, at, failure }): SentMessage => ({
    id,
    name: titleOf(c, ecommid),
    latestSent: new Date(at).toISOString(),
    isOneTime: !!singleWith(ecommid),
    editableTemplateType: typeOf(ecommid),
    hideDetails: hidesReaders(ecommid),
    createdBy: failure ? 0 : 1,
    description: failure ?? '',
  }))
  // The totals cover the whole history, not just the page in `result`.
  const { sentCount, openCount, openRate, bounceCount } = figures(
    all.filter(({ failure }) => !failure).flatMap(email => email.to.map(contact => engagement(email, contact))),
  )
  const stats: SentTotals = { totalEmail: sentCount, openCount, openRate, bounceCount }
  return c.json({ result, total: all.length, stats })
})

sentEmails.get('/e-communication/history/:id', c => {
  const email = campaignsOf(c).sent.find(({ id }) => id === c.req.param('id'))
  // An unknown id and a failed e-mail get the same empty answer.
  if (!email || email.failure) return c.json({})
  const { ecommid, scheduleid, to } = email
  const result = to.map(contact => engagement(email, contact))
  return c.json({
    stats: [figures(result)],
    result,
    scheduleid,
    ecommid,
    editableTemplateType: typeOf(ecommid),
  } satisfies SentStatistics)
})
