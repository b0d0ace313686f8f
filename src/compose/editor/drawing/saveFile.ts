import { resize } from './canvas'

/** What a post takes. */
const MOST_BYTES = 5 * 1024 * 1024
const QUALITIES = [0.92, 0.85, 0.75, 0.6]

/** The formats that browsers write; a picture in any other becomes a JPEG. */
const written = ['image/png', 'image/webp']

/** Makes a file of a drawn picture: of the opened file's format, and no larger than a post takes. */
export async function saveFile(drawn: HTMLCanvasElement, opened: File): Promise<File> {
  const type = written.find(type => type === opened.type) ?? 'image/jpeg'
  const content = await encode(drawn, type)
  const name = `${opened.name.split('.')[0]}.${content.type.split('/')[1]}`
  return new File([content], name, { type: content.type })
}

async function encode(drawn: HTMLCanvasElement, type: string): Promise<Blob> {
  let content: Blob
  for (const quality of type === 'image/png' ? [1] : QUALITIES) {
    content = await toBlob(drawn, type, quality)
    if (content.size <= MOST_BYTES) return content
  }
  const scale = 0.95 * Math.sqrt(MOST_BYTES / content!.size)
  return encode(resize(drawn, { width: drawn.width * scale, height: drawn.height * scale }), type)
}

const toBlob = (drawn: HTMLCanvasElement, type: string, quality: number) =>
  new Promise<Blob>((resolve, reject) =>
    drawn.toBlob(content => (content ? resolve(content) : reject(new Error('The picture is empty.'))), type, quality),
  )
