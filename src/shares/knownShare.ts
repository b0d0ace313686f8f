import { savedId, shareWith } from '@/articles/content/shares'
import type { Share } from '@/articles/types/Share'
import type { Known } from '@/session/meanwhile'
import { getShares, held } from './lists'
import { isUnchanged } from './sameShare'

/** A share as the user sees it, to ask later what it has become. */
export function knownShare(seen: Share): Known<Share> {
  /** A share that was moved to the drafts, or back, has a new id. */
  const findMoved = () => [...held.shares, ...held.draft].find(({ auid }) => auid === seen.auid)
  return {
    read: async () => ((await getShares()) ? (shareWith(savedId(seen)) ?? findMoved() ?? null) : undefined),
    isSame: isUnchanged(seen),
    isOut: ({ sURL }) => held.history.some(sent => sent.sURL === sURL),
  }
}
