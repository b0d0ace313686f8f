import { Hono, type Context } from 'hono'
import { pagePicture, personPicture } from '../../pictures/accounts'
import { articlePicture } from '../../pictures/articles'

/** Pictures are drawn when they are asked for. They need nobody signed in, and so don't keep a session awake. */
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

/** Drawn pictures fit every width; the page's own files and uploads are passed on; nothing is fetched from elsewhere. */
pictures.get('/resize_image/:width/*', c => {
  const [, address = ''] = c.req.path.match(/^\/resize_image\/[^/]+\/(.+)$/) ?? []
  const file = address.match(/^(?:https?:\/\/[^/]+)?\/?((?:img|uploads)\/[\w./-]+)$/)?.[1]
  return answerPicture(c, `/${address}`) ?? (file ? c.redirect(`/${file}`) : c.notFound())
})
