import type { RequestOptions } from '@/session/http'
import type { Editing } from '../editing'

/** In bytes; smaller uploads need no progress bar. */
const WORTH_WATCHING = 2 ** 20

/** Has `UploadProgress` show the upload, with a button to stop it. */
export function watchUpload(editing: Editing): RequestOptions['watched'] {
  const size = editing.media.reduce((sum, { file }) => sum + file.size, 0)
  if (size < WORTH_WATCHING) return undefined
  const controller = new AbortController()
  const stop = () => controller.abort()
  return {
    signal: controller.signal,
    // A finished upload can't be stopped any more.
    progress: part => (editing.upload = part < 1 ? { part, stop } : undefined),
  }
}
