/*
 * Turns a drawn canvas into a file within the byte limit for pictures: a PNG stays a PNG,
 * everything else becomes a JPEG. `encode` lowers the quality first and makes the picture smaller
 * only when that isn't enough.
 */
import { maxBytes } from '@/platform/fileFormats'
import { resize } from './canvas'

const QUALITIES = [0.92, 0.85, 0.75, 0.6]

/** Makes a file in the format of the opened one, small enough for a post. */
export async function saveFile(drawn: HTMLCanvasElement, opened: File): Promise<File> {
  const type = opened.type === 'image/png' ? opened.type : 'image/jpeg'
  const name = `${opened.name.replace(/\.\w+$/, '')}.${type.split('/')[1]}`
  return new File([await encode(drawn, type)], name, { type })
}

async function encode(drawn: HTMLCanvasElement, type: string): Promise<Blob> {
  let content: Blob | undefined
  for (const quality of type === 'image/png' ? [1] : QUALITIES) {
    content = await toBlob(drawn, type, quality)
    if (content.size <= maxBytes.picture) return content
  }
  // Bytes grow roughly with the area, hence the root, and 0.95 leaves a margin. At twice the limit
  // each side shrinks to about 0.67 of its length, then encoding starts over.
  const scale = 0.95 * Math.sqrt(maxBytes.picture / content!.size)
  return encode(resize(drawn, { width: drawn.width * scale, height: drawn.height * scale }), type)
}

const toBlob = (drawn: HTMLCanvasElement, type: string, quality: number) =>
  new Promise<Blob>((resolve, reject) =>
    drawn.toBlob(content => (content ? resolve(content) : reject(new Error('The picture is empty.'))), type, quality),
  )
