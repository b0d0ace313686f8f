import { Hono } from 'hono'
import { existsSync, mkdtempSync, rmSync } from 'node:fs'
import { writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { extname, join } from 'node:path'
import type { Share, ShareAnswer } from '../../../src/articles/types/Share'
import type { LanguageTable } from '../../../src/texts'
import { fillText } from '../../../src/texts/fillText'
import { answerFile } from '../../files'

/** Files that people add to their posts. Whoever knows the address of one may see it, as the networks must. */
export const uploads = new Hono()

const MB = 2 ** 20

/** What may be uploaded, by how its content begins. */
const kinds = [
  { name: 'jpeg', type: 'image/jpeg', endings: ['jpeg', 'jpg'], begins: /^\xff\xd8\xff/, most: 5 * MB },
  { name: 'png', type: 'image/png', endings: ['png'], begins: /^\x89PNG/, most: 5 * MB },
  { name: 'gif', type: 'image/gif', endings: ['gif'], begins: /^GIF8/, most: 5 * MB },
  { name: 'pdf', type: 'application/pdf', endings: ['pdf'], begins: /^%PDF-/, most: 8 * MB },
  { name: 'mp4', type: 'video/mp4', endings: ['mp4', 'm4v', 'mov'], begins: /^[^]{4}ftyp/, most: 650 * MB },
]

const endingOf = (name: string) => extname(name).slice(1).toLowerCase()

async function kindOf(file: File) {
  const start = Buffer.from(await file.slice(0, 8).arrayBuffer()).toString('latin1')
  return kinds.find(({ begins }) => begins.test(start))
}

/** Why a file isn't taken. The virus scanner finds something in a "virus.pdf", and is away for an "unscanned.pdf". */
export async function faultOf(file: File, { controller }: LanguageTable): Promise<Partial<ShareAnswer> | undefined> {
  const kind = await kindOf(file)
  const ending = endingOf(file.name)
  if (!kind) return { error: 'imageType' }
  if (ending && !kind.endings.includes(ending))
    return { error: fillText(controller.fileTypeDoesNotMatch, { '[Extension]': ending, '[FileType]': kind.name }) }
  if (file.size > kind.most) return { error: 'imageSize' }
  if (/^(virus|unscanned)\.pdf$/i.test(file.name)) return { error: 'pdfScan', valid: /^un/i.test(file.name) }
  return undefined
}

// They lie in a folder of this process, which goes with it.
let folder = ''

function openFolder() {
  if (!folder) {
    folder = mkdtempSync(join(tmpdir(), 'amplisto-'))
    process.once('exit', () => rmSync(folder, { recursive: true, force: true }))
  }
  return folder
}

/** Keeps the files that came with a share, and enters their addresses. */
export async function attach(share: Share, files: File[], origin: string) {
  const pictures = share.Images ?? []
  for (const file of files) {
    const { name, type } = (await kindOf(file))!
    const id = crypto.randomUUID()
    await writeFile(join(openFolder(), id), Buffer.from(await file.arrayBuffer()))

    const title = file.name.replace(/\.\w*$/, '').replace(/[^\w-]+/g, '-') || 'file'
    const address = `${origin}/uploads/${id}/${title}.${endingOf(file.name) || name}`
    if (type.startsWith('image/')) pictures.push(address)
    else {
      Object.assign(share, name === 'pdf' ? { Link: address } : { videoUrl: address, video: true })
      share.Image ||= `${origin}/pictures/article/${id}.svg`
    }
  }
  if (pictures.length) Object.assign(share, { Images: pictures, Image: pictures[0] })
}

/** Where the file behind an address lies. */
export function uploadedFile(address: string): string | undefined {
  const [, id] = address.match(/\/uploads\/([\w-]+)\/[\w.-]+$/) ?? []
  const path = id && folder && join(folder, id)
  return path && existsSync(path) ? path : undefined
}

uploads.get('/uploads/:id/:name', c => {
  const path = uploadedFile(c.req.path)
  const kind = kinds.find(({ endings }) => endings.includes(endingOf(c.req.path)))
  if (!path || !kind) return c.notFound()
  c.header('X-Content-Type-Options', 'nosniff')
  return answerFile(c, path, kind.type)
})
