import { dateLabel, hasGoneOut, plannedMoment } from '@/articles/card/share/shareState'
import { savedId, shareOfArticle, shareWith } from '@/articles/content/shares'
import type { Share } from '@/articles/types/Share'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { mayGoOn } from '@/session/meanwhile'
import { currentAccountName, mainAcc } from '@/session/UserData'
import { getShares, held, isOwnDraft } from '@/shares/lists'
import { isUnchanged } from '@/shares/sameShare'
import type { SaveOutcome, ShareType } from '@/shares/ShareArticleService'
import { fillText } from '@/texts/fillText'
import type { Editing } from '../editing'

// Another page, another person or the time may have changed a share since the user saw it.

type Seen = Pick<Share, 'delegateRec' | 'draft'>

/** A share as the latest lists have it; null when it is gone. One that was moved to the drafts, or back, has a new id. */
const latestOf = (seen: Share): Share | null =>
  shareWith(savedId(seen)) ?? [...held.shares, ...held.draft].find(({ auid }) => auid === seen.auid) ?? null

/** The owner has accepted what a delegate recommended. */
const isAccepted = ({ delegateRec }: Seen, now: Share) => !!delegateRec && !now.delegateRec && !now.draft && !mainAcc()

/** Its time may have passed while its review holds it. */
const momentOf = (share: Share) => ({ '[moment]': dateLabel(plannedMoment(share) ?? share.postTime) })

/** Where it is now, if it has left its list. */
function whereNow({ delegateRec, draft }: Seen, now: Share): string | undefined {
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

export function tellOver(seen: Share, now: Share | null) {
  const { changed, gone, out } = textsAbout(seen)
  return showAlert(!now ? gone : hasGoneOut(now) ? out : changed(now))
}

/** Whether a share is still as the user saw it. If not, they hear what it has become. */
export const isStillSo = (seen: Share) =>
  mayGoOn(
    {
      name: `post ${savedId(seen)}`,
      read: async () => ((await getShares()) ? latestOf(seen) : undefined),
      isSame: isUnchanged(seen),
      isOut: hasGoneOut,
    },
    { texts: textsAbout(seen) },
  )

/**
 * Runs with the latest lists before an edited share is sent. What it returns takes the place of saving. If the share was
 * changed elsewhere, the user decides which version stays. `isWritten`: they have changed it themselves.
 */
export async function findObstacle(
  editing: Editing,
  type: ShareType,
  isWritten: boolean,
  sent: Share,
): Promise<SaveOutcome | undefined> {
  const { card } = editing
  if (!savedId(card)) return sent.sURL ? undefined : findOther(editing, type)
  const now = latestOf(card)
  const isOver = !now || hasGoneOut(now)
  if (!isOver && isUnchanged(card)(now)) return undefined
  // The user agrees to what they have seen, not to another version. What an owner has accepted stays as it is.
  if (isOver || !isWritten || isAccepted(card, now)) return { kind: 'over', share: now }
  const { changedElsewhere, changedElsewhereTitle, replace } = langDoc.shareTools
  const answers = noOrYes(langDoc.controller.btnCancel, replace)
  const question = [whereNow(card, now), changedElsewhere].filter(Boolean).join('\n\n')
  if (!(await confirmAlert(changedElsewhereTitle, question, answers))) return { kind: 'refused', answer: now }
  sent.sURL = now.sURL
  return undefined
}

/** An article may have a post by now: the user decides whether they want another one. A press on the card makes none. */
async function findOther(editing: Editing, type: ShareType): Promise<SaveOutcome | undefined> {
  const other = editing.isAnother ? undefined : shareOfArticle(editing.card)
  if (!other || (other.draft && type !== 'week')) return undefined
  if (type === 'week') return { kind: 'over', share: other }
  const { planned, published } = langDoc.shareTools.already
  const { cancel, yes } = langDoc.controller
  const question = fillText(hasGoneOut(other) ? published : planned, momentOf(other))
  editing.isAnother = !!(await confirmAlert('', question, noOrYes(cancel, yes)))
  return editing.isAnother ? undefined : { kind: 'refused', answer: other }
}
