/*
 * Serves the library of e-mails together with the user's bookmarks, customised words and previews.
 * Rows are built for the whole library, then filtered, and only then cut into pages, so that the
 * total counts what the filters leave. Customised words are kept in the user's campaigns under an
 * id, which a later preview request can name.
 */
import { randomUUID } from 'node:crypto'
import type { Customization } from '@/email/records'
import * as is from '../../is'
import { bodyOf } from '../../request'
import { allSeries, singleEmails } from '../../sample/email/library'
import { area, dropOldest } from '../../world'
import { campaignsOf } from './campaigns'
import { seriesRow, singleRow } from './emailRows'
import { categoriesOf, singleMessage } from './library'
import { emailPage } from './paging'
import { previewPage } from './preview'

/** The organisation's e-mails, and what the user does with them. */
export const emails = area()

// A frequency other than onetime or recurring gives both kinds. Rows of series have no categories,
// so a category filter leaves only single e-mails.
emails.get('/e-communication/messages', c => {
  const { frequency, categoryid, filterType } = c.req.query()
  const single = singleEmails.map(({ id }) => singleRow(c, id))
  const recurring = allSeries.map(({ id }) => seriesRow(c, id))
  const all = frequency === 'onetime' ? single : frequency === 'recurring' ? recurring : [...single, ...recurring]
  const wanted = all
    .filter(row => !categoryid || row.categoryid?.includes(categoryid))
    .filter(row => !filterType || row.frequency === filterType)
  return c.json({ result: emailPage(c, wanted), total: wanted.length })
})

emails.get('/e-communication/message/schedule/types', c => c.json({ result: categoriesOf(c) }))

emails.post('/e-communication/message/schedule/bookmark/toggle', async c => {
  const { ecommid } = await bodyOf(c, { ecommid: is.text })
  const { bookmarks } = campaignsOf(c)
  // delete tells whether the bookmark was there, so status is the new state: true if it has just
  // been set.
  const status = !bookmarks.delete(ecommid)
  if (status) bookmarks.add(ecommid)
  return c.json({ status })
})

emails.post('/e-communication/message/customization/upsert', async c => {
  const { isSavedCustomization, ...sent } = await bodyOf(c, {
    collection: is.listOf(
      is.record<Customization['collection'][number]>({ key: is.text, value: is.optional(is.text) }),
    ),
    customizationid: is.optional(is.text),
    isSavedCustomization: is.optional(is.flag),
    subject: is.text,
  })
  const { customizations, edited } = campaignsOf(c)
  // Sent e-mails keep their words, so an e-mail that is sent again gets a copy.
  const customizationid = isSavedCustomization ? randomUUID() : sent.customizationid || randomUUID()
  // Saving under an existing id replaces the words and empties their review status, so an earlier
  // decision doesn't carry over to new words.
  customizations.set(customizationid, { ...sent, customizationid, reviewStatus: '' })
  edited.add(customizationid)
  dropOldest(customizations)
  return c.json({ success: true, customizationid })
})

/** Previews aren't stored, so there is nothing to delete. */
emails.post('/e-communication/message/customization/emptyPreview', c => c.json({}))

emails.get('/e-communication/message/previewLink/:id', c =>
  c.json(`/e-communication/preview/${encodeURIComponent(c.req.param('id'))}`),
)

emails.get('/e-communication/preview/:id', c => {
  // If no customisation is found, the preview shows the standard words.
  const own = campaignsOf(c).customizations.get(c.req.query('customizationid') ?? '')
  const message = singleMessage(c, c.req.param('id'))
  return message ? previewPage(c, message, own) : c.notFound()
})

// An unknown id gets an empty answer with status 200, whereas the preview answers 404.
emails.get('/e-communication/message/:id', c => {
  const message = singleMessage(c, c.req.param('id'))
  return message ? c.json(message) : c.body('')
})
