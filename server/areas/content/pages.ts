/*
 * Answers with media files, with small HTML pages, and with a PDF preview as base64 JSON. An
 * article page looks its own path up in the caller's library, while a short link looks its id up
 * among the shares and then either redirects or renders the post. An unknown article or id ends in
 * a not-found answer.
 */
import { html } from 'hono/html'
import { readFile } from 'node:fs/promises'
import { answerFile } from '../../files'
import * as is from '../../is'
import { answerPage } from '../../page'
import { bodyOf } from '../../request'
import { textOf } from '../../sample/articles/library'
import { area } from '../../world'
import { countRead, shareBehindLink } from '../shares/store'
import { uploadedFile } from '../shares/uploads'
import { libraryFor } from './library'

/** The pages behind links: articles, documents, a film and shared posts. */
export const pages = area()

// Documents.

const checklist = 'server/sample/media/retirement-checklist.pdf'

// The name in the path isn't read here, so each name gets the same PDF.
pages.get('/documents/:name', c => answerFile(c, checklist, 'application/pdf'))

pages.post('/getPdfPreview', async c => {
  const { url } = await bodyOf(c, { url: is.text })
  // An address that `uploadedFile` can't map to a file falls back to the sample checklist.
  const document = await readFile(uploadedFile(url) ?? checklist)
  return c.json({ pdfClientId: 'sample', buffer: document.toString('base64'), Link: url })
})

pages.get('/media/head-of-advice.mp4', c => answerFile(c, 'server/sample/media/head-of-advice.mp4', 'video/mp4'))

// Pages.

pages.get('/read/:site/:name', c => {
  // Only the path of `Link` is compared, so its host and query don't matter. Articles without a
  // link are skipped first, because `new URL` throws on an empty one.
  const article = libraryFor(c).find(({ Link }) => Link && new URL(Link).pathname === c.req.path)
  if (!article) return c.notFound()
  const date = new Date(String(article.CreatedOn)).toLocaleDateString(article.lang, { dateStyle: 'long' })
  const content = html`<p>${article.Domain} · ${date}</p>
    ${article.Image && html`<img src="${article.Image}" alt="" width="640" height="360" />`}
    ${[article.Description, ...textOf(article)].map(text => text && html`<p>${text}</p>`)}`
  return answerPage(c, article.Title ?? '', content, article.lang)
})

/** Shows all pictures of a post. */
pages.get('/s/imagesPage', c => {
  const { title = '', images = '' } = c.req.query()
  const pictures = images.split(',').filter(image => /^https?:/.test(image))
  return answerPage(
    c,
    title,
    html`${pictures.map(image => html`<img src="${image}" alt="" width="640" height="360" />`)}`,
  )
})

/** A short link opens the shared page, or the post itself if it has no link. */
pages.get('/s/:id', c => {
  const found = shareBehindLink(c, c.req.param('id'))
  if (!found) return c.notFound()
  const { share, account } = found
  // Counted before the redirect, so both ways of answering count as a read.
  countRead(share)
  // The default applies only if `Images` is undefined; an empty list shows no picture.
  const { commentURL, Link, comment, Image, Images = [Image], videoUrl, lang } = share
  const target = commentURL || Link
  if (target && /^https?:/.test(target)) return c.redirect(target)

  const { firstName, lastName } = account.settings.profile!
  const media = videoUrl
    ? html`<video src="${videoUrl}" controls width="100%"></video>`
    : Images.map(image => image && html`<img src="${image}" alt="" width="640" height="360" />`)
  return answerPage(
    c,
    `${firstName} ${lastName}`,
    html`<p>${comment}</p>
      ${media}`,
    lang,
  )
})
