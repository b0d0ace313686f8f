import { mediaAddress } from '@/platform/address'
import { endingOf, formatOf, FORMAT_BYTES } from '@/platform/fileFormats'
import { fileName } from '@/ui/format/links'
import type { Chosen } from './rules/fileRules'

/** Finds out what a file is, whatever it is called, and gives it a name and a type that say so. */
export async function recognise(file: File): Promise<Chosen> {
  // A file may be gone by now.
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

/** A picture that the server keeps, as the file that it was. Fails when it can't be had. */
export async function fetchPicture(address: string): Promise<File> {
  const answer = await fetch(mediaAddress(address)!)
  if (!answer.ok) throw new Error(answer.statusText)
  const { file } = await recognise(new File([await answer.blob()], fileName(address)))
  return file
}

/** Width and height of a picture as people see it, in pixels; nothing when the browser can't read it. */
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

interface VideoFacts {
  duration: number
  width: number
  height: number
  /** Its first frame, no larger than a card shows it. */
  still: Blob
}

const happens = (video: HTMLVideoElement, event: string) =>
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

/** What a video shows and how long it takes; nothing when the browser can't play it. */
export async function readVideo(file: File): Promise<VideoFacts | undefined> {
  const video = document.createElement('video')
  Object.assign(video, { muted: true, playsInline: true, preload: 'auto', src: URL.createObjectURL(file) })
  try {
    await happens(video, 'loadeddata')
    const still = await frameOf(video)
    // Recordings don't tell their length before their end has been looked for.
    if (video.duration === Infinity) {
      video.currentTime = Number.MAX_SAFE_INTEGER
      await happens(video, 'durationchange')
    }
    const { duration, videoHeight: height, videoWidth: width } = video
    return { duration, width, height, still }
  } catch {
    return undefined
  } finally {
    URL.revokeObjectURL(video.src)
    video.removeAttribute('src')
  }
}
