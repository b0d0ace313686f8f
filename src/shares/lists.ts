import { computed, reactive, watch } from 'vue'
import { isExpired } from '@/articles/card/facts'
import { getArticlePermissions } from '@/articles/content/permissions'
import type { Share } from '@/articles/types/Share'
import { get, isRecord } from '@/session/http'
import { user } from '@/session/UserData'
import { toDate } from '@/ui/format/dates'
import { momentOf } from '@/ui/format/schedule'

/** The lists as the server writes them. */
export interface ShareLists {
  shares: Share[]
  history?: Share[]
  recommended?: Share[]
  draft?: Share[]
}

const nothing = () => ({
  shares: [] as Share[],
  history: [] as Share[],
  recommended: [] as Share[],
  draft: [] as Share[],
  /** The history of the days that somebody has chosen, in place of the latest. */
  chosenDays: undefined as Share[] | undefined,
})

/** The shares of the account in force, as the server sent them. Screens read the lists below. */
export const held = reactive(nothing())

/** Ids of shares that are being deleted: no list shows them, and they are where they were if that fails. */
export const leaving = reactive(new Set<string | undefined>())

/** A list in order; shares of equal rank keep the server's. */
function listOf(read: () => Share[], rank: (share: Share) => number) {
  return computed(() => {
    const shown = read().filter(({ sURL }) => !leaving.has(sURL))
    const ranked = shown.map(share => ({ share, rank: rank(share) }))
    return ranked.sort((a, b) => a.rank - b.rank).map(({ share }) => share)
  })
}

const postedAt = ({ postTime }: Share) => toDate(postTime)?.getTime() ?? 0
const savedFor = ({ date }: Share) => momentOf({ date, time: '00:00' })?.getTime() ?? 0

/** What is still to go out, the next one first. */
export const scheduled = listOf(() => held.shares, postedAt)
/** What went out, the latest first. */
export const history = listOf(
  () => held.chosenDays ?? held.history,
  share => -postedAt(share),
)
/** What delegates propose to the account. */
export const recommended = listOf(() => held.recommended, postedAt)
export const drafts = listOf(
  () => held.draft.filter(draft => !isExpired(draft)),
  share => -savedFor(share),
)

export const totalShares = computed(() => scheduled.value.length)

let loaded = false
let underWay: Promise<boolean> | undefined
/** Counts what an answer may lack that was asked for before. */
let changes = 0

/** A share has changed, or may have: an answer that is still on its way is too old. */
export const noteChange = () => void changes++

watch(
  () => user.oid,
  () => {
    Object.assign(held, nothing())
    leaving.clear()
    loaded = false
    underWay = undefined
  },
  { flush: 'sync' },
)

/**
 * Brings the lists up to date; several who ask at a time share one answer. Says whether it came: if not, what was there
 * stays.
 */
export function getShares(quiet = false): Promise<boolean> {
  const loading = (underWay ??= load(quiet).finally(() => {
    if (underWay === loading) underWay = undefined
  }))
  return loading
}

/** As `getShares`, for somebody to whom lists that are there already are new enough. */
export const haveShares = async () => loaded || getShares()

/** A list that an answer may lack. */
export const listed = (list?: Share[]) => (Array.isArray(list) ? list : [])

async function load(quiet: boolean): Promise<boolean> {
  const before = changes
  const lists = await get<ShareLists>('/getShares', { hBool: 't' }, { inPassing: true, quiet })
  if (!isRecord(lists) || !Array.isArray(lists.shares)) return false
  if (before !== changes) return load(quiet)

  const arrived = {
    shares: lists.shares,
    history: listed(lists.history),
    recommended: listed(lists.recommended),
    draft: listed(lists.draft),
  }
  getArticlePermissions(Object.values(arrived).flat())
  Object.assign(held, arrived)
  return (loaded = true)
}
