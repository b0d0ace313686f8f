import { until } from '@vueuse/core'
import { ref } from 'vue'

/** How many changes are on their way to the server. */
const running = ref(0)
let changes = 0

/** An answer of `upToDate` that is still on its way is outdated then. */
export const noteChange = () => void changes++

/** For what changes a list. `send` runs requests with `findLost` like this, except those that `changesNoList`. */
export function asChange<T>(request: () => Promise<T>): Promise<T> {
  noteChange()
  running.value++
  return request().finally(() => running.value--)
}

/** How long a list waits for a slow change, in ms, and how often it is loaded while the user makes one after the other. */
const LONGEST_WAIT = 10_000
const MOST_LOADS = 3

/**
 * Loads what the user can change. An answer that was asked for before a change was saved would hide it, so this waits for
 * changes that are running, and asks again after those that came meanwhile:
 *
 *     const bookmarks = await upToDate(() => get<Article[]>('/getBookmarks'))
 */
export async function upToDate<T>(load: () => Promise<T>, loads = MOST_LOADS): Promise<T> {
  if (running.value) await until(running).toBe(0, { timeout: LONGEST_WAIT })
  const before = changes
  const answer = await load()
  return answer === undefined || before === changes || loads === 1 ? answer : upToDate(load, loads - 1)
}
