import { mediaAddress } from '@/platform/address'
import { endingOf, formatOf, FORMAT_BYTES, type MediaKind } from '@/platform/fileFormats'
import { langDoc } from '@/session/LangService'
import { fileName } from '@/ui/format/links'
import type { Chosen } from './rules/fileRules'

/** Reads the format from the first bytes of a file, and gives it the right ending and type. */
export async function recognise(file: File): Promise<Chosen> {
  // The file may have been deleted since it was chosen.
  const start = await file
    .slice(0, FORMAT_BYTES)
    .arrayBuffer()
    .catch(() => undefined)
  const format = start && formatOf(new Uint8Array(start))
  if (!format) return { file }
  const { endings, type } = format
  const fits = (endings as string[]).includes(endingOf(file.name))
  const name = fits ? file.name : `${file.name.replace(/\.\w+$/, '')}.${endings[0]}`
  return { file: new File([file], name, { type, lastModified: file.lastModified }), format }
}

/** Downloads a picture that the server has stored. Throws when that fails. */
export async function fetchPicture(address: string): Promise<File> {
  const answer = await fetch(mediaAddress(address)!)
  if (!answer.ok) throw new Error(answer.statusText)
  const picture = await answer.blob()
  const { file } = await recognise(new File([picture], fileName(address), { type: picture.type }))
  return file
}

/** In pixels, after rotation. Nothing when the browser can't read the picture. */
export async function pictureSize(file: File): Promise<{ width: number; height: number } | undefined> {
  try {
    const picture = await createImageBitmap(file)
    const { height, width } = picture
    picture.close()
    return { width, height }
  } catch {
    return undefined
  }
}

/** Why nobody would see the content of a picture or document; nothing when it can be shown. */
export async function findDamage(file: File, kind: MediaKind): Promise<string | undefined> {
  const { documentViewer, pictureEditor } = langDoc
  if (kind === 'video') return undefined
  if (kind !== 'document') return (await pictureSize(file)) ? undefined : pictureEditor.broken
  try {
    const { openDocument } = await import('@/ui/documents/openDocument')
    const opened = await openDocument(file)
    if (typeof opened === 'string') return documentViewer[opened]
    void opened.close()
  } catch {
    // Without the code that reads documents, the server decides.
  }
  return undefined
}

interface VideoFacts {
  /** In seconds, if the browser knows it. */
  duration?: number
  width: number
  height: number
  /** The first frame, in the size of a card. */
  still: Blob
}

const once = (video: HTMLVideoElement, event: string) =>
  new Promise<void>((resolve, reject) => {
    video.addEventListener(event, () => resolve(), { once: true })
    video.addEventListener('error', () => reject(video.error), { once: true })
  })

const STILL_WIDTH = 480

async function frameOf(video: HTMLVideoElement): Promise<Blob> {
  const canvas = document.createElement('canvas')
  const scale = Math.min(1, STILL_WIDTH / video.videoWidth)
  canvas.width = video.videoWidth * scale
  canvas.height = video.videoHeight * scale
  canvas.getContext('2d')!.drawImage(video, 0, 0, canvas.width, canvas.height)
  return new Promise((resolve, reject) => canvas.toBlob(still => (still ? resolve(still) : reject()), 'image/jpeg'))
}

const HEAD = 64_000

/** A recording may be stored as a row of fragments, of which Firefox reads only the first before it plays the video. */
const knowsLength = async (video: HTMLVideoElement, file: File) =>
  !('mozHasAudio' in video && (await file.slice(0, HEAD).text()).includes('mvex'))

/** Nothing when the browser can't play the video. */
export async function readVideo(file: File): Promise<VideoFacts | undefined> {
  const video = document.createElement('video')
  Object.assign(video, { muted: true, playsInline: true, preload: 'auto', src: URL.createObjectURL(file) })
  try {
    await once(video, 'loadeddata')
    const still = await frameOf(video)
    // The length of a recording is only known after seeking to its end.
    if (video.duration === Infinity) {
      video.currentTime = Number.MAX_SAFE_INTEGER
      await once(video, 'durationchange')
    }
    const { videoHeight: height, videoWidth: width } = video
    const duration = (await knowsLength(video, file)) ? video.duration : undefined
    return { duration, width, height, still }
  } catch {
    return undefined
  } finally {
    URL.revokeObjectURL(video.src)
    video.removeAttribute('src')
  }
}
