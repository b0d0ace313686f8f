import { zipSync } from 'fflate'
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { area, perWorld } from '../../world'

/** Updates of the phone app's code. */
export const update = area()

const algorithm = { name: 'ECDSA', namedCurve: 'P-256', hash: 'SHA-256' }
const makeKeys = () => crypto.subtle.generateKey(algorithm, true, ['sign', 'verify'])
const keys = await makeKeys()

/** The public key, with which the phone app checks an update. The private key never leaves this process. */
export const updateKey = Buffer.from(await crypto.subtle.exportKey('spki', keys.publicKey)).toString('base64')

/** The newest version, and its fault, to test how the app handles it. */
const published = perWorld(() => ({ ver: '0.0.0', as: 'good' as 'good' | 'broken' | 'foreign' | 'store' }))

/**
 * Publishes a version, for instance `?ver=9.0.0`. With `as`, it is `broken`, signed by a `foreign` key, or only in the
 * app `store`.
 */
update.get('/sample/update', c => {
  Object.assign(published(c), { as: 'good', ...c.req.query() })
  return c.json(published(c))
})

update.post('/checkAppVersion', c => {
  const { ver, as } = published(c)
  return c.json(as === 'store' ? {} : { ver, updatePath: `/update/${ver}.zip` })
})

update.get('/update/:file', async c => {
  const { ver, as } = published(c)
  // The signature is made in a second request, so both must get the same bytes.
  const archive = zipSync(applicationFiles(), { mtime: new Date(2020, 0) })
  if (c.req.param('file') === `${ver}.zip`) {
    if (as === 'broken') archive[archive.length >> 1]! ^= 1
    return c.body(archive as Uint8Array<ArrayBuffer>)
  }
  if (c.req.param('file') !== `${ver}.zip.sig`) return c.notFound()
  const { privateKey } = as === 'foreign' ? await makeKeys() : keys
  return c.body(await crypto.subtle.sign(algorithm, privateKey, Buffer.concat([Buffer.from(`${ver}\n`), archive])))
})

/** The built application. Before the first build, it is only the page. */
function applicationFiles(): Record<string, Uint8Array> {
  const folder = process.env.OUT_DIR ?? 'dist/app'
  if (!existsSync(folder)) return { 'index.html': readFileSync('index.html') }
  const files = readdirSync(folder, { recursive: true, withFileTypes: true }).filter(entry => entry.isFile())
  return Object.fromEntries(
    files.map(({ parentPath, name }) => {
      const path = join(parentPath, name)
      return [path.slice(folder.length + 1), readFileSync(path)]
    }),
  )
}
