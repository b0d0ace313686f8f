import type { Share } from '@/articles/types/Share'
import { accountOf, settingsOf, type Call } from '../../world'
import { chosenTargets } from './publishing'
import { isDirect, listOf, sharesOf } from './store'

const targetsOf = (share: Share) => chosenTargets(share).sort().join()

/** Whether two first saves are one that came twice. Copies for the networks' own comments can share a key. */
const isSameSave = (one: Share, other: Share) =>
  one.auid === other.auid &&
  !one.draft === !other.draft &&
  !one.delegateRec === !other.delegateRec &&
  one.delegate?.id === other.delegate?.id &&
  (!one.networkSuggested || targetsOf(one) === targetsOf(other))

/**
 * The share that a save changes. A client that never heard of its first save sends that again, and means the share that
 * it has made. What no network took may be tried anew.
 */
export function existingShareOf(c: Call, share: Share): Share | undefined {
  const shares = sharesOf(c)
  if (share.fts === false) return shares.get(share.sURL ?? '')
  if (isDirect(share) || !share.auid) return undefined
  const made = [...shares.values()].filter(other => !isDirect(other) && (other.posted || listOf(other) !== 'history'))
  return made.find(other => isSameSave(other, share))
}

/** Delegates put aside and recommend; only some owners let theirs decide on the schedule. */
export function mayChange(c: Call, share: Share) {
  const { publish, entTools } = settingsOf(c)
  const decides = accountOf(c) === c.get('person') || !!entTools?.allowSuperPublisher
  return isDirect(share) || (!!publish && (decides || listOf(share) !== 'shares'))
}
