import { zipSync } from 'fflate'
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { area, perWorld } from '../../world'

/** Newer code for the phone app. */
export const update = area()

const algorithm = { name: 'ECDSA', namedCurve: 'P-256', hash: 'SHA-256' }
const makeKeys = () => crypto.subtle.generateKey(algorithm, true, ['sign', 'verify'])
const keys = await makeKeys()

/** What the phone app checks a package with. The other half of the pair never leaves this process. */
export const updateKey = Buffer.from(await crypto.subtle.exportKey('spki', keys.publicKey)).toString('base64')

/** The newest version, and what is the matter with it: nothing, or one of the cases that the app has to cope with. */
const published = perWorld(() => ({ ver: '0.0.0', as: 'good' as 'good' | 'broken' | 'foreign' | 'store' }))

/** `?ver=9.0.0` publishes a version; `as` makes it `broken`, `foreign` or one that only the app `store` has. */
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
  // The signature is made in a later request than the archive: both must see the same bytes.
  const archive = zipSync(applicationFiles(), { mtime: new Date(2020, 0) })
  if (c.req.param('file') === `${ver}.zip`) {
    if (as === 'broken') archive[archive.length >> 1]! ^= 1
    return c.body(archive as Uint8Array<ArrayBuffer>)
  }
  if (c.req.param('file') !== `${ver}.zip.sig`) return c.notFound()
  const { privateKey } = as === 'foreign' ? await makeKeys() : keys
  return c.body(await crypto.subtle.sign(algorithm, privateKey, Buffer.concat([Buffer.from(`${ver}\n`), archive])))
})

/** The built application; before the first build only its page. */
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
