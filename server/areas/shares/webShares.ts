import { html } from 'hono/html'
import { answerFile } from '../../files'
import { area, originOf, personWith, type Call } from '../../world'
import { sharesOf } from './store'

/** The user's shares for their own web site, as JSON, as a feed and as a widget. */
export const webShares = area()

/** The newest first. Empty if the user with this e-mail address has no such page. */
function sharesOnPage(c: Call) {
  const owner = personWith(c, c.req.query('email'))
  if (!owner?.settings.socialNetworks?.extraNetworks?.webShare) return []
  return [...sharesOf(c, owner).values()]
    .filter(share => share.socialNetworksShared?.webShare)
    .sort((a, b) => String(b.postTime).localeCompare(String(a.postTime)))
    .map(({ Title = '', comment = '', Domain = '', Image = '', postTime, sURL }) => ({
      title: Title,
      comment,
      source: Domain,
      image: Image,
      date: String(postTime),
      link: `${owner.settings.sURLDomain}${sURL}`,
    }))
}

/** `html` escapes its values, as XML needs it. */
const xml = html

function writeFeed(c: Call) {
  const items = sharesOnPage(c).map(
    ({ comment, date, link, title }) =>
      xml`<item><title>${title || comment}</title><link>${link}</link><guid>${link}</guid><description>${comment}</description><pubDate>${new Date(date).toUTCString()}</pubDate></item>`,
  )
  const email = c.req.query('email')
  const origin = originOf(c)
  return xml`<rss version="2.0"><channel><title>${email}</title><link>${origin}</link><description>${email}</description>${items}</channel></rss>`
}

webShares.get('/websiteShares', c => {
  if (c.req.query('rss') === 'true')
    return c.body(String(writeFeed(c)), 200, { 'Content-Type': 'application/rss+xml; charset=utf-8' })
  // Any site may show the shares. The cookie chooses the world, so they come from this browser's.
  c.header('Access-Control-Allow-Origin', c.req.header('origin') ?? '*')
  c.header('Access-Control-Allow-Credentials', 'true')
  return c.json(sharesOnPage(c))
})

const widget = (c: Call, type: string) =>
  answerFile(c, `server/sample/widget/${c.req.path.split('/').at(-1)}`, `${type}; charset=utf-8`)

webShares.get('/webShare/widget.js', c => widget(c, 'text/javascript'))
webShares.get('/webShare/widget.css', c => widget(c, 'text/css'))
