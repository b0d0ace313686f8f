/*
 * Streams a file from the disk, whole or as one byte range, so that large files don't have to fit
 * in memory.
 */
import type { Context } from 'hono'
import { createReadStream } from 'node:fs'
import { stat } from 'node:fs/promises'
import { Readable } from 'node:stream'

/** Sends a file, or the part of it that a video player asks for. */
export async function answerFile(c: Context, path: string, type: string) {
  const { size } = await stat(path)
  const [, from, to] = c.req.header('range')?.match(/^bytes=(\d+)-(\d*)$/) ?? []
  const start = Number(from ?? 0)
  // Both ends are inclusive. `bytes=0-99` gives 100 bytes; an open or too large end stops at the
  // last byte.
  const end = Math.min(size - 1, Number(to || size))
  if (start > end) return c.body(null, 416)
  c.header('Content-Type', type)
  c.header('Accept-Ranges', 'bytes')
  c.header('Content-Length', String(end - start + 1))
  if (from) c.header('Content-Range', `bytes ${start}-${end}/${size}`)
  const content = Readable.toWeb(createReadStream(path, { start, end })) as ReadableStream
  return c.body(content, from ? 206 : 200)
}
