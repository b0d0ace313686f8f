import { held, postedAt } from '@/articles/content/shares'
import { getArticlePermissions } from '@/articles/content/permissions'
import type { Share } from '@/articles/types/Share'
import { noteChange, upToDate } from '@/session/changes'
import { get, isRecord } from '@/session/http'
import { onAccountSwitch } from '@/session/UserData'
import { fromServer } from './fromServer'

export { drafts, held, history, isOwnDraft, recommended, scheduled } from '@/articles/content/shares'

// Loading.

/** The answer of the server. */
export interface ShareLists {
  shares: Share[]
  history?: Share[]
  recommended?: Share[]
  draft?: Share[]
}

let running: Promise<boolean> | undefined

onAccountSwitch(() => (running = undefined))

/** Loads the lists. Returns whether they came; if not, they stay as they were. */
export function getShares(quiet = false): Promise<boolean> {
  const loading = (running ??= load(quiet).finally(() => {
    // After a change of accounts, another one may be running.
    if (running === loading) running = undefined
  }))
  return loading
}

/** Loads the lists as they are after a request whose answer got lost. Throws when they can't be read. */
export async function loadAfterLoss() {
  noteChange()
  // The first load may have begun without a connection.
  if (!(await getShares(true)) && !(await getShares(true))) throw new Error('The lists can’t be read yet.')
}

/** Loads the lists unless they have been loaded before. */
export const haveShares = async () => held.areLoaded || getShares()

export const listOrEmpty = (list?: Share[]) => (Array.isArray(list) ? list.map(fromServer) : [])

async function load(quiet: boolean): Promise<boolean> {
  const answer = await upToDate(() => get<ShareLists>('/getShares', { hBool: 't' }, { inPassing: true, quiet }))
  if (!isRecord(answer) || !Array.isArray(answer.shares)) return false
  const arrived = Object.fromEntries(lists.map(list => [list, listOrEmpty(answer[list])]))
  getArticlePermissions(Object.values(arrived).flat())
  Object.assign(held, arrived, { areLoaded: true })
  readNextOutcome()
  return true
}

/** How long the networks may take to publish a share, in ms. */
const PUBLISHING = 15_000
const DAY = 24 * 60 * 60_000
let nextOutcome: ReturnType<typeof setTimeout> | undefined

/** When the time of the next share has come, the lists are loaded again: they say which networks have taken it. */
function readNextOutcome() {
  clearTimeout(nextOutcome)
  const now = Date.now()
  const due = Math.min(...held.shares.map(postedAt).filter(moment => moment > now))
  if (due < now + DAY) nextOutcome = setTimeout(() => getShares(true), due - now + PUBLISHING)
}

// What the server has agreed to.

const lists = ['shares', 'history', 'recommended', 'draft'] as const

function listFor({ draft, delegateRec, posted, postNow }: Share): (typeof lists)[number] {
  if (draft) return 'draft'
  if (delegateRec) return 'recommended'
  return posted || postNow ? 'history' : 'shares'
}

export function removeShare(id: string | undefined) {
  noteChange()
  for (const list of lists) held[list] = held[list].filter(({ sURL }) => sURL !== id)
}

/** Every screen shows a saved share, in the list where it belongs now. */
export function keepShare(saved: Share) {
  const list = listFor(saved)
  const at = held[list].findIndex(({ sURL }) => sURL === saved.sURL)
  removeShare(saved.sURL)
  held[list].splice(at < 0 ? held[list].length : at, 0, saved)
}

export function changeShare(id: string | undefined, change: Partial<Share>) {
  for (const list of [...lists, 'chosenDays'] as const)
    held[list] = held[list]?.map(share => (share.sURL === id ? { ...share, ...change } : share)) as Share[]
}
