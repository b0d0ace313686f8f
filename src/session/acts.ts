import { inTurn } from '@/platform/inTurn'
import { isReloading } from '@/platform/windows'
import type { LanguageTable } from '@/texts'

/** What is being sent, for a user who has to wait for it: the name of its text. */
type Sent = Exclude<keyof LanguageTable['stillSending'], 'then' | 'dontWait'>

/** What the user has started and isn't finished. */
const running = new Map<Promise<unknown>, Sent>()
let begun = 0

/** Until this ends, the user can't switch accounts or sign out: it belongs to the account in which it began. */
export function asAct<T>(started: T | Promise<T>, sends: Sent = 'change'): Promise<T> {
  const act = Promise.resolve(started)
  running.set(act, sends)
  begun++
  const end = () => running.delete(act)
  act.then(end, () => {
    end()
    begun--
  })
  return act
}

/** How many acts had ended when the user pressed something last. Before the first press, nothing is theirs. */
let seen = Infinity
const notePress = () => void (seen = begun - running.size)
for (const press of ['pointerdown', 'keydown']) window.addEventListener(press, notePress, true)

/** Whether the user may not have seen yet what has come of their last act. */
export const hasNews = () => begun > seen

/** Changes that the page shows already, but that may still wait for those before them: a reload would lose them. */
const waiting = new Set<Promise<unknown>>()

export function asWaiting<T>(change: Promise<T>): Promise<T> {
  waiting.add(change)
  const end = () => waiting.delete(change)
  change.then(end, end)
  return asAct(change)
}
window.addEventListener('beforeunload', event => {
  if (waiting.size && !isReloading()) event.preventDefault()
})

/** Like `inTurn`, for changes on the server. */
export function changesInTurn<Wish extends unknown[], T>(change: (...wish: Wish) => Promise<T>) {
  const run = inTurn(change)
  return (...wish: Wish) => asWaiting(run(...wish))
}

/** What the user would wait for. */
export const stillRunning = () => [...running.values()].find(sends => sends !== 'change') ?? 'change'

/** Settles when all that is running now has ended. */
const presentDone = () => Promise.allSettled(running.keys())

/** Settles when nothing is running. An act that has ended may lead to the next one. */
export async function allDone() {
  do {
    await presentDone()
    await new Promise(resolve => setTimeout(resolve))
  } while (running.size)
}

/** How long a page waits for another one, in ms: the phone may have put that to sleep. */
const LONGEST_WAIT = 10_000
/** The records that this page is changing. */
const taken = new Set<string>()

/**
 * Pages of a browser that change the same record take turns: each then asks what the record is after the other has saved
 * it. The turn ends when `isOver` settles, by default with what the user has started.
 */
export async function takeTurn(record: string, isOver: () => Promise<unknown> = presentDone) {
  // Without HTTPS, there are no locks.
  if (taken.has(record) || !navigator.locks) return
  taken.add(record)
  await new Promise<void>(resolve => {
    async function changeRecord() {
      resolve()
      await isOver()
    }
    navigator.locks
      .request(record, { signal: AbortSignal.timeout(LONGEST_WAIT) }, changeRecord)
      .catch(() => resolve())
      .finally(() => taken.delete(record))
  })
}
