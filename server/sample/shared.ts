import { HOUR } from './dates'

/** Other keys are rare: a browser that reaches this server by another name, for instance. */
const MOST_KEYS = 4

/**
 * Sample content that all worlds share, so nobody may change it. It is written once for each key, and anew after an
 * hour, so that it stays recent.
 *
 *     const libraryAt = shared(origin => writeLibrary(origin))
 */
export function shared<T>(write: (key: string) => T): (key: string) => T {
  const held = new Map<string, { made: number; content: T }>()
  return key => {
    const known = held.get(key)
    if (known && Math.abs(Date.now() - known.made) < HOUR) return known.content
    const written = { made: Date.now(), content: write(key) }
    held.delete(key)
    held.set(key, written)
    if (held.size > MOST_KEYS) held.delete(held.keys().next().value!)
    return written.content
  }
}
