import { randomUUID } from 'node:crypto'
import { createWriteStream } from 'node:fs'
import { rm } from 'node:fs/promises'
import { join } from 'node:path'
import { Readable } from 'node:stream'
import { pipeline } from 'node:stream/promises'
import type { ReadableStream } from 'node:stream/web'

/** A file of a form, saved on the disk. */
export interface SentFile {
  name: string
  path: string
  size: number
}

export interface Form {
  texts: Map<string, string>
  files: SentFile[]
}

/** Reads a stream up to a given mark, again and again. */
class MarkedReader {
  #chunks: AsyncIterator<Uint8Array>
  #held = Buffer.alloc(0)

  constructor(stream: AsyncIterable<Uint8Array>) {
    this.#chunks = stream[Symbol.asyncIterator]()
  }

  /** Yields everything before the mark, as it arrives. The mark itself is skipped. */
  async *until(mark: string): AsyncGenerator<Buffer> {
    for (;;) {
      const index = this.#held.indexOf(mark)
      // The last bytes may be the start of the mark.
      const sure = index < 0 ? Math.max(0, this.#held.length - mark.length + 1) : index
      if (sure) yield this.#held.subarray(0, sure)
      this.#held = this.#held.subarray(index < 0 ? sure : index + mark.length)
      if (index >= 0) return
      const { done, value } = await this.#chunks.next()
      if (done) throw new Error('The form breaks off')
      this.#held = Buffer.concat([this.#held, value])
    }
  }

  async text(mark: string) {
    const pieces: Buffer[] = []
    for await (const piece of this.until(mark)) pieces.push(piece)
    return Buffer.concat(pieces).toString()
  }
}

/** Saves a file and returns its size. Bytes beyond `most` are counted, not saved. */
async function saveFile(content: AsyncIterable<Buffer>, path: string, most: number): Promise<number> {
  let size = 0
  await pipeline(async function* () {
    for await (const chunk of content) {
      size += chunk.length
      if (size <= most) yield chunk
    }
  }, createWriteStream(path))
  return size
}

/**
 * Reads a form while it arrives. Its files go straight to the disk and are never held in memory. An incomplete form
 * counts as empty, and its files are deleted.
 */
export async function readForm(request: Request, folder: string, most: number): Promise<Form> {
  const [, boundary] = request.headers.get('content-type')?.match(/^multipart\/form-data;.*boundary="?([^";]+)/i) ?? []
  const form: Form = { texts: new Map(), files: [] }
  if (!boundary || !request.body) return form

  const pieces = new MarkedReader(Readable.fromWeb(request.body as ReadableStream))
  try {
    await pieces.text(`--${boundary}`)
    // Two more dashes end the form.
    while ((await pieces.text('\r\n')) !== '--') {
      const head = await pieces.text('\r\n\r\n')
      const [, name = ''] = head.match(/\bname="([^"]*)"/) ?? []
      const [, fileName] = head.match(/\bfilename="([^"]*)"/) ?? []
      const end = `\r\n--${boundary}`
      if (fileName === undefined) form.texts.set(name, await pieces.text(end))
      else {
        const file = { name: fileName, path: join(folder, randomUUID()), size: 0 }
        form.files.push(file)
        file.size = await saveFile(pieces.until(end), file.path, most)
      }
    }
    return form
  } catch {
    await discard(form)
    return { texts: new Map(), files: [] }
  }
}

/** Deletes the files that were not moved elsewhere. */
export const discard = ({ files }: Form) => Promise.all(files.map(({ path }) => rm(path, { force: true })))
