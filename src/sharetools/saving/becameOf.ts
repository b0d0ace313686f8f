import { dateLabel, plannedMoment } from '@/articles/card/share/shareState'
import type { Share } from '@/articles/types/Share'
import { langDoc } from '@/session/LangService'
import { currentAccountName, mainAcc } from '@/session/UserData'
import { isOwnDraft } from '@/shares/lists'
import { fillText } from '@/texts/fillText'

// What a share is now, compared with how the user saw it.

type Seen = Pick<Share, 'delegateRec' | 'draft'>

/** The owner has accepted what a delegate recommended. */
export const isAccepted = ({ delegateRec }: Seen, now: Share) =>
  !!delegateRec && !now.delegateRec && !now.draft && !mainAcc()

/** Its time may have passed while its review holds it. */
export const momentOf = (share: Share) => ({ '[moment]': dateLabel(plannedMoment(share) ?? share.postTime) })

/** Where it is now, if it has left its list. */
export function whereNow({ delegateRec, draft }: Seen, now: Share): string | undefined {
  const { movedToDrafts, planned } = langDoc.sharesScreen
  if (now.draft) return !draft && isOwnDraft(now) ? movedToDrafts : undefined
  return !now.delegateRec && (draft || delegateRec) ? fillText(planned, momentOf(now)) : undefined
}

/** What the user hears. */
export function textsAbout(seen: Seen) {
  const { accepted, changed, deleted, published, withdrawn } = langDoc.shareTools.meanwhile
  return {
    changed(now: Share) {
      if (isAccepted(seen, now)) return fillText(accepted, { '[name]': currentAccountName(), ...momentOf(now) })
      // It is with the delegate again.
      if (seen.delegateRec && now.draft && !isOwnDraft(now)) return withdrawn
      return [changed, whereNow(seen, now)].filter(Boolean).join(' ')
    },
    gone: seen.delegateRec ? withdrawn : deleted,
    out: published,
  }
}
