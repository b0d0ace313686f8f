import { Hono, type Context } from 'hono'
import { pagePicture, personPicture } from '../../pictures/accounts'
import { articlePicture } from '../../pictures/articles'

/** Pictures are drawn on request. They need no session, so they don't renew one. */
export const pictures = new Hono()

const drawings = { article: articlePicture, person: personPicture, page: pagePicture }

const ownPicture = /\/pictures\/(article|person|page)\/([^/?#]+)\.svg$/

function answerPicture(c: Context, address: string) {
  const [, kind, seed] = address.match(ownPicture) ?? []
  if (!kind || !seed) return undefined
  c.header('Cache-Control', 'public, max-age=86400')
  c.header('Content-Type', 'image/svg+xml')
  return c.body(drawings[kind as keyof typeof drawings](seed))
}

pictures.get('/pictures/*', c => answerPicture(c, c.req.path) ?? c.notFound())

/**
 * The client asks for a width. Drawn pictures fit every width; files of the page and uploads are sent as they are;
 * nothing is fetched from other sites.
 */
pictures.get('/resize_image/:width/*', c => {
  const [, address = ''] = c.req.path.match(/^\/resize_image\/[^/]+\/(.+)$/) ?? []
  const file = address.match(/^(?:https?:\/\/[^/]+)?\/?((?:img|uploads)\/[\w./-]+)$/)?.[1]
  return answerPicture(c, `/${address}`) ?? (file ? c.redirect(`/${file}`) : c.notFound())
})
