import type { Share } from '@/articles/types/Share'
import { isOwnAccount, settingsOf, type Call } from '../../world'
import { chosenTargets } from './publishing'
import { isDirect, listOf, sharesOf } from './store'

const targetsOf = (share: Share) => chosenTargets(share).sort().join()

/**
 * Whether two first saves are the same save, sent twice. The comments for single networks share an `auid`, so their
 * networks are compared, too.
 */
const isSameSave = (one: Share, other: Share) =>
  one.auid === other.auid &&
  !one.draft === !other.draft &&
  !one.delegateRec === !other.delegateRec &&
  one.delegate?.id === other.delegate?.id &&
  (!one.networkSuggested || targetsOf(one) === targetsOf(other))

/**
 * The share that a save changes. If the answer to a first save got lost, the client sends it as a first save again;
 * that changes the share from before. A share that no network took may be sent again as a new share.
 */
export function existingShareOf(c: Call, share: Share): Share | undefined {
  const shares = sharesOf(c)
  if (share.fts === false) return shares.get(share.sURL ?? '')
  if (isDirect(share) || !share.auid) return undefined
  const made = [...shares.values()].filter(other => !isDirect(other) && (other.posted || listOf(other) !== 'history'))
  return made.find(other => isSameSave(other, share))
}

/** Delegates may save drafts and recommendations. To schedule a share, they need an owner who allows it. */
export function mayChange(c: Call, share: Share) {
  const { publish, entTools } = settingsOf(c)
  const decides = isOwnAccount(c) || !!entTools?.allowSuperPublisher
  return isDirect(share) || (!!publish && (decides || listOf(share) !== 'shares'))
}
