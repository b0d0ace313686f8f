import { Hono } from 'hono'
import { existsSync, mkdtempSync, readdirSync, rmSync } from 'node:fs'
import { open, rename } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Share, ShareAnswer } from '@/articles/types/Share'
import { endingOf, FORMAT_BYTES, formatOf, formats, maxBytes } from '@/platform/fileFormats'
import type { LanguageTable } from '@/texts'
import { fillText } from '@/texts/fillText'
import { answerFile } from '../../files'
import { discard, readForm, type Form, type SentFile } from '../../form'
import { originOf, perWorld, whenForgotten, type Call } from '../../world'

/** Files that users add to their posts. They need no session, because the networks fetch them, too. */
export const uploads = new Hono()

// The files are in a folder of this process, which is deleted when the process ends.
let folder = ''
const folderOf = /^amplisto-(\d+)-/

function isRunning(id: number) {
  try {
    return process.kill(id, 0)
  } catch {
    return false
  }
}

/** Deletes the folders of processes that were killed. */
function removeLeftovers() {
  for (const name of readdirSync(tmpdir())) {
    const [, id] = name.match(folderOf) ?? []
    if (id && !isRunning(Number(id))) rmSync(join(tmpdir(), name), { recursive: true, force: true })
  }
}

function openFolder() {
  if (!folder) {
    removeLeftovers()
    folder = mkdtempSync(join(tmpdir(), `amplisto-${process.pid}-`))
    process.once('exit', () => rmSync(folder, { recursive: true, force: true }))
  }
  return folder
}

const pathOf = (id: string) => join(openFolder(), id)

const uploadedIds = perWorld(() => [] as string[])
whenForgotten(world => uploadedIds(world).forEach(id => rmSync(pathOf(id), { force: true })))

/** Reads a form and answers it. Files that no share has kept are deleted. */
export async function withForm<T>(c: Call, answer: (form: Form) => Promise<T>): Promise<T> {
  const form = await readForm(c.req.raw, openFolder(), Math.max(...Object.values(maxBytes)))
  return answer(form).finally(() => discard(form))
}

async function formatOfFile({ path }: SentFile) {
  const file = await open(path)
  const { buffer, bytesRead } = await file.read(Buffer.alloc(FORMAT_BYTES), 0, FORMAT_BYTES).finally(() => file.close())
  return formatOf(buffer.subarray(0, bytesRead))
}

/** Why a file is refused. The virus scan finds a virus in "virus.pdf" and fails for "unscanned.pdf". */
export async function fileFault(
  file: SentFile,
  { controller }: LanguageTable,
): Promise<Partial<ShareAnswer> | undefined> {
  const format = await formatOfFile(file)
  const ending = endingOf(file.name)
  if (!format) return { error: 'imageType' }
  if (ending && !format.endings.includes(ending))
    return { error: fillText(controller.fileTypeDoesNotMatch, { '[Extension]': ending, '[FileType]': format.name }) }
  if (file.size > maxBytes[format.kind]) return { error: 'imageSize' }
  if (/^(virus|unscanned)\.pdf$/i.test(file.name)) return { error: 'pdfScan', valid: /^un/i.test(file.name) }
  return undefined
}

/** Keeps the files of a share, and adds their addresses to it. */
export async function attach(c: Call, share: Share, files: SentFile[]) {
  const origin = originOf(c)
  const pictures = share.Images ?? []
  for (const file of files) {
    const { name, kind } = (await formatOfFile(file))!
    const id = crypto.randomUUID()
    await rename(file.path, pathOf(id))
    uploadedIds(c).push(id)

    const title = file.name.replace(/\.\w*$/, '').replace(/[^\w-]+/g, '-') || 'file'
    const address = `${origin}/uploads/${id}/${title}.${endingOf(file.name) || name}`
    if (kind === 'picture' || kind === 'gif') pictures.push(address)
    else {
      Object.assign(share, kind === 'document' ? { Link: address } : { videoUrl: address, video: true })
      share.Image ||= `${origin}/pictures/article/${kind === 'document' ? 'papers' : 'film'}-${id}.svg`
    }
  }
  if (pictures.length) Object.assign(share, { Images: pictures, Image: pictures[0] })
}

/** The path of the file at an address. */
export function uploadedFile(address: string): string | undefined {
  const [, id] = address.match(/\/uploads\/([\w-]+)\/[\w.-]+$/) ?? []
  const path = id && pathOf(id)
  return path && existsSync(path) ? path : undefined
}

uploads.get('/uploads/:id/:name', c => {
  const path = uploadedFile(c.req.path)
  const format = formats.find(({ endings }) => (endings as string[]).includes(endingOf(c.req.path)))
  if (!path || !format) return c.notFound()
  c.header('X-Content-Type-Options', 'nosniff')
  return answerFile(c, path, format.type)
})
