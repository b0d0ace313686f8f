import type { Share } from '@/articles/types/Share'
import type { Known } from '@/session/meanwhile'
import { workingCopy } from '@/session/workingCopy'
import { entriesOf, removeFromLists, showSaved, showUnshared } from './cards'
import { getShares, held } from './lists'
import { isUnchanged } from './sameShare'

/** A share as the user sees it now, to ask later what it has become. */
export function knownShare(share: Share): Known<Share> {
  const known = workingCopy(share)
  /** A share that was moved to the drafts, or back, has a new id. */
  const findMoved = () => [...held.shares, ...held.draft].find(({ auid }) => auid === known.auid)
  return {
    read: async () => ((await getShares()) ? (entriesOf(known)[0] ?? findMoved() ?? null) : undefined),
    isSame: isUnchanged(known),
    isOut: ({ sURL }) => held.history.some(sent => sent.sURL === sURL),
  }
}

/** Brings the cards of a share to what the server has; null: it has none. */
export function showNow(card: Share, now: Share | null) {
  if (now) return showSaved({ ...now }, card)
  removeFromLists(card)
  showUnshared(card)
}
