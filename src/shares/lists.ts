import { computed, reactive, watch } from 'vue'
import { isExpired } from '@/articles/card/facts'
import { getArticlePermissions } from '@/articles/content/permissions'
import type { Share } from '@/articles/types/Share'
import { get, isRecord } from '@/session/http'
import { currentlyDelegating, getMainUserSettings, user } from '@/session/UserData'
import { toDate } from '@/ui/format/dates'
import { momentOf } from '@/ui/format/schedule'
import { fromServer } from './fromServer'

/** The answer of the server. */
export interface ShareLists {
  shares: Share[]
  history?: Share[]
  recommended?: Share[]
  draft?: Share[]
}

const emptyLists = () => ({
  shares: [] as Share[],
  history: [] as Share[],
  recommended: [] as Share[],
  draft: [] as Share[],
  /** Shown as the history in place of the latest shares. */
  chosenDays: undefined as Share[] | undefined,
})

/** The shares of the current account, as the server sent them. Screens read the sorted lists below. */
export const held = reactive(emptyLists())

/** Ids of shares that no list shows while the server deletes them. */
export const beingDeleted = reactive(new Set<string | undefined>())

function sortedList(read: () => Share[], rank: (share: Share) => number) {
  return computed(() => {
    const shown = read().filter(({ sURL }) => !beingDeleted.has(sURL))
    const ranked = shown.map(share => ({ share, rank: rank(share) }))
    return ranked.sort((a, b) => a.rank - b.rank).map(({ share }) => share)
  })
}

const postedAt = ({ postTime }: Share) => toDate(postTime)?.getTime() ?? 0
const isPublished = ({ contactShare, deviceShare, errorArr, posted }: Share) =>
  !contactShare && !deviceShare && (!!posted || !errorArr?.length)
const savedFor = ({ date }: Share) => momentOf({ date, time: '00:00' })?.getTime() ?? 0

/** The next share to go out comes first. */
export const scheduled = sortedList(() => held.shares, postedAt)
/** The latest share comes first. */
export const history = sortedList(
  () => held.chosenDays ?? held.history,
  share => -postedAt(share),
)
/** What went to networks lately, the latest first. What all of them refused isn't among it. */
export const published = sortedList(
  () => held.history.filter(isPublished),
  share => -postedAt(share),
)
/** Shares that delegates propose to the account owner. */
export const recommended = sortedList(() => held.recommended, postedAt)
export const drafts = sortedList(
  () => held.draft.filter(draft => !isExpired(draft)),
  share => -savedFor(share),
)

/** Delegates see the drafts that they made for the owner; owners see the drafts that they made themselves. */
export const isOwnDraft = ({ delegate }: Share) =>
  currentlyDelegating() ? delegate?.id === getMainUserSettings().uuid : !delegate

export const totalShares = computed(() => scheduled.value.length)

let loaded = false
let running: Promise<boolean> | undefined
let changes = 0

/** To be called when a share may have changed: an answer that is still on its way is outdated then. */
export const noteChange = () => void changes++

watch(
  () => user.oid,
  () => {
    Object.assign(held, emptyLists())
    beingDeleted.clear()
    loaded = false
    running = undefined
  },
  { flush: 'sync' },
)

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
  if (!(await getShares(true))) throw new Error('The lists can’t be read yet.')
}

export const areLoaded = () => loaded

/** Loads the lists unless they have been loaded before. */
export const haveShares = async () => loaded || getShares()

export const listOrEmpty = (list?: Share[]) => (Array.isArray(list) ? list.map(fromServer) : [])

async function load(quiet: boolean): Promise<boolean> {
  const before = changes
  const lists = await get<ShareLists>('/getShares', { hBool: 't' }, { inPassing: true, quiet })
  if (!isRecord(lists) || !Array.isArray(lists.shares)) return false
  if (before !== changes) return load(quiet)

  const arrived = {
    shares: listOrEmpty(lists.shares),
    history: listOrEmpty(lists.history),
    recommended: listOrEmpty(lists.recommended),
    draft: listOrEmpty(lists.draft),
  }
  getArticlePermissions(Object.values(arrived).flat())
  Object.assign(held, arrived)
  loaded = true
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
