import type { Share } from '@/articles/types/Share'
import { user } from '@/session/UserData'
import { momentOf } from '@/ui/format/schedule'
import { LINK_TOKEN } from './linkToken'

export const shortLinkOf = ({ sURL = '' }: Share) => `${user.settings.sURLDomain ?? ''}${sURL}`

/**
 * A share that the server has. It may not say so, leave the place of the short link open in a comment, write a moment only
 * as day and time, and say null for a review without a verdict.
 */
export const fromServer = <T extends Share>(share: T): T => ({
  ...share,
  shared: true,
  comment: share.comment?.replaceAll(LINK_TOKEN, () => shortLinkOf(share)),
  postTime: share.postTime ?? momentOf(share)?.toISOString(),
  compliant: share.compliant ?? undefined,
})
