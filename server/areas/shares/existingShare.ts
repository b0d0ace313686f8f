import type { Share } from '@/articles/types/Share'
import { isOwnAccount, settingsOf, type Call } from '../../world'
import { isDirect, listOf, sharesOf } from './store'

/**
 * The share that a save changes. If the answer to a first save got lost, the client sends it as a first save again;
 * that changes the share from before. A share that no network took may be sent again as a new share.
 */
export function existingShareOf(c: Call, share: Share): Share | undefined {
  const shares = sharesOf(c)
  if (share.fts === false) return shares.get(share.sURL ?? '')
  if (!share.saveId) return undefined
  const made = [...shares.values()].filter(other => other.posted || listOf(other) !== 'history')
  return made.find(({ saveId }) => saveId === share.saveId)
}

/** Delegates may save drafts and recommendations. To schedule a share, they need an owner who allows it. */
export function mayChange(c: Call, share: Share) {
  const { publish, entTools } = settingsOf(c)
  const decides = isOwnAccount(c) || !!entTools?.allowSuperPublisher
  return isDirect(share) || (!!publish && (decides || listOf(share) !== 'shares'))
}
