import type { RequestOptions } from '@/session/http'
import type { Editing } from '../editing'

/** Less than this is there before anybody could read how far it is. */
const WORTH_WATCHING = 2 ** 20

/** Shows files on their way to the server, and lets the person stop them. */
export function watchUpload(editing: Editing): RequestOptions['watched'] {
  const size = editing.media.reduce((sum, { file }) => sum + file.size, 0)
  if (size < WORTH_WATCHING) return undefined
  const controller = new AbortController()
  const stop = () => controller.abort()
  return {
    signal: controller.signal,
    // What has left can't be stopped any more.
    progress: part => (editing.upload = part < 1 ? { part, stop } : undefined),
  }
}
