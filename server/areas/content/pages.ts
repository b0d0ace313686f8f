import { html } from 'hono/html'
import { readFile } from 'node:fs/promises'
import { answerPage } from '../../page'
import { textOf } from '../../sample/articles/library'
import { area, perWorld } from '../../world'
import { libraryFor } from './articles'

/** Where links lead: articles, documents, a film, and short links to them. */
export const pages = area()

// Documents.

const checklist = () => readFile('server/sample/media/retirement-checklist.pdf')

pages.get('/documents/:name', async c => {
  c.header('Content-Type', 'application/pdf')
  return c.body(await checklist())
})

pages.post('/getPdfPreview', async c => {
  const { url } = await c.req.json<{ url: string }>()
  return c.json({ pdfClientId: 'sample', buffer: (await checklist()).toString('base64'), Link: url })
})

pages.post('/getPdfPerformance', c =>
  c.json({
    avgViewTime: 94,
    totalTimePerPage: [1320, 860, 410],
    numViewPerPage: [31, 24, 15],
    avgTimePerPage: [43, 36, 27],
  }),
)

pages.get('/media/head-of-advice.mp4', async c => {
  const film = await readFile('server/sample/media/head-of-advice.mp4')
  const [, from, to] = c.req.header('range')?.match(/^bytes=(\d+)-(\d*)$/) ?? []
  c.header('Content-Type', 'video/mp4')
  c.header('Accept-Ranges', 'bytes')
  if (!from) return c.body(film)
  const end = Math.min(film.length - 1, Number(to || film.length))
  c.header('Content-Range', `bytes ${from}-${end}/${film.length}`)
  return c.body(film.subarray(Number(from), end + 1), 206)
})

// Pages.

pages.get('/read/:site/:name', c => {
  const article = libraryFor(c).find(({ Link }) => Link && new URL(Link).pathname === c.req.path)
  if (!article) return c.notFound()
  const date = new Date(String(article.CreatedOn)).toLocaleDateString(article.lang, { dateStyle: 'long' })
  const content = html`<p>${article.Domain} · ${date}</p>
    ${article.Image && html`<img src="${article.Image}" alt="" width="640" height="360" />`}
    ${[article.Description, ...textOf(article)].map(text => text && html`<p>${text}</p>`)}`
  return answerPage(c, article.Title ?? '', content, article.lang)
})

/** The pictures of a post that has several. */
pages.get('/s/imagesPage', c => {
  const { title = '', images = '' } = c.req.query()
  const pictures = images.split(',').filter(image => /^https?:/.test(image))
  return answerPage(
    c,
    title,
    html`${pictures.map(image => html`<img src="${image}" alt="" width="640" height="360" />`)}`,
  )
})

/** Where short links lead. A share puts its own in here; `hitCount` tells how often it was followed. */
export const shortLinks = perWorld(() => new Map<string, { Link?: string; artid?: string; hitCount: number }>())

pages.get('/s/:id', c => {
  const id = c.req.param('id')
  const share = shortLinks(c).get(id)
  if (share) share.hitCount++
  const target = share?.Link ?? libraryFor(c).find(article => article.artid === id)?.Link
  return target ? c.redirect(target) : c.notFound()
})
