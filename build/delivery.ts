import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { brotliCompress } from 'node:zlib'
import type { Plugin } from 'vite'

const compress = promisify(brotliCompress)
const types: Record<string, string> = { js: 'text/javascript', css: 'text/css' }

/**
 * Serves scripts and styles as a delivery should: compressed with Brotli, and kept by browsers for good, since a changed
 * file has another name.
 */
export const asDelivered: Plugin = {
  name: 'as-delivered',
  configurePreviewServer({ config, middlewares }) {
    const files = new Map<string, Promise<Buffer>>()
    const read = async (file: string) => compress(await readFile(join(config.root, config.build.outDir, file)))
    middlewares.use(async (request, response, next) => {
      const [file, ending = ''] = /^\/assets\/[\w.-]+\.(js|css)$/.exec(request.url ?? '') ?? []
      if (!file || !/\bbr\b/.test(String(request.headers['accept-encoding']))) return next()
      if (!files.has(file)) files.set(file, read(file))
      try {
        const body = await files.get(file)!
        const headers = { 'Content-Type': types[ending], 'Content-Encoding': 'br', 'Content-Length': body.length }
        response.writeHead(200, { ...headers, 'Cache-Control': 'max-age=31536000, immutable' }).end(body)
      } catch {
        // There is no such file.
        next()
      }
    })
  },
}
