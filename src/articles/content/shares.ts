import { computed, reactive } from 'vue'
import { currentlyDelegating, getMainUserSettings, onAccountSwitch } from '@/session/UserData'
import { toDate } from '@/ui/format/dates'
import { momentOf } from '@/ui/format/schedule'
import { isExpired } from '../card/facts'
import type { Share } from '../types/Share'
import { contentKey } from './lists/identity'

const emptyLists = () => ({
  shares: [] as Share[],
  history: [] as Share[],
  recommended: [] as Share[],
  draft: [] as Share[],
  /** Shown as the history in place of the latest shares. */
  chosenDays: undefined as Share[] | undefined,
  areLoaded: false,
})

/**
 * The shares of the current account as the server has them, each in one list. `shares/lists.ts` loads and changes them: a
 * changed share is a new record, so that what was begun with the former one goes on with what the user saw.
 */
export const held = reactive(emptyLists())

/** Ids of shares that nothing shows while the server deletes them. */
export const beingDeleted = reactive(new Set<string | undefined>())

onAccountSwitch(() => {
  Object.assign(held, emptyLists())
  beingDeleted.clear()
})

/** The id under which the server has the share of a card. What isn't saved has none. */
export const savedId = ({ shared, sURL }: Pick<Share, 'shared' | 'sURL'>) => (shared ? sURL : undefined)

// The lists as screens show them.

function sortedList(read: () => Share[], rank: (share: Share) => number) {
  return computed(() => {
    const shown = read().filter(({ sURL }) => !beingDeleted.has(sURL))
    const ranked = shown.map(share => ({ share, rank: rank(share) }))
    return ranked.sort((a, b) => a.rank - b.rank).map(({ share }) => share)
  })
}

export const postedAt = ({ postTime }: Share) => toDate(postTime)?.getTime() ?? 0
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
const published = sortedList(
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

// The share of a card.

const byId = computed(() => {
  const all = [held.shares, held.history, held.recommended, held.draft].flat()
  return new Map(all.map(share => [share.sURL, share]))
})
export const isHeld = (id: string | undefined) => byId.value.has(id)
export const shareWith = (id: string | undefined) => (beingDeleted.has(id) ? undefined : byId.value.get(id))

/** The first share of each article: one that is still to come, or else the latest that went out, or a draft. */
const byArticle = computed(() => {
  const proposed = currentlyDelegating() ? recommended.value : []
  const all = [...scheduled.value, ...proposed, ...published.value, ...drafts.value.filter(isOwnDraft)]
  return new Map(all.reverse().map(share => [contentKey(share), share]))
})
export const shareOfArticle = (article: Share) => byArticle.value.get(contentKey(article))
