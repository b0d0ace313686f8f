import type { Share } from '@/articles/types/Share'
import { isOwnAccount, settingsOf, type Call } from '../../world'
import { isDirect, listOf, sharesOf } from './store'

/** The share that a save changes; a first save makes a new one. */
export const existingShareOf = (c: Call, { fts, sURL = '' }: Share) =>
  fts === false ? sharesOf(c).get(sURL) : undefined

/** Delegates may save drafts and recommendations. To schedule a share, they need an owner who allows it. */
export function mayChange(c: Call, share: Share) {
  const { publish, entTools } = settingsOf(c)
  const decides = isOwnAccount(c) || !!entTools?.allowSuperPublisher
  return isDirect(share) || (!!publish && (decides || listOf(share) !== 'shares'))
}
