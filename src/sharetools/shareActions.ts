import { failures } from '@/articles/card/share/shareHistory'
import { cleanArticleObj } from '@/articles/content/cleanArticleObj'
import { hasExpired } from '@/articles/targets'
import type { CardHost } from '@/articles/types/CardHost'
import type { CardItem } from '@/articles/types/CardItem'
import { confirmAlert, noOrYes } from '@/session/alerts'
import { pendoTrackShareEvents } from '@/session/analytics'
import { langDoc } from '@/session/LangService'
import { go } from '@/session/navigation'
import { user } from '@/session/UserData'
import { LINK_TOKEN } from '@/shares/commentLength'
import { addShare, delShare, editableCopy, updateWebShareForPost } from '@/shares/ShareArticleService'
import { showToast } from '@/ui/messages/toasts'
import { givenComment } from './comment/givenComments'
import { startEditing, type Editing } from './editing'
import { openTools } from './openShareTools'
import { saveShare } from './saving/saveShare'
import { forgetUnsaved, keepWords } from './unsaved/unsaved'

/**
 * Deletes a share that hasn't gone out: from the schedule, the drafts or the recommendations. The share tools show its
 * comment again when the article is opened.
 */
export async function deleteShare(card: CardItem) {
  pendoTrackShareEvents('Unschedule Share Link', {})
  const comment = givenComment(card)
  const { fts: _, shared: __, sURL, ...deleted } = editableCopy(card)
  // Its short link is deleted as well.
  deleted.comment = deleted.comment?.replaceAll(`${user.settings.sURLDomain}${sURL}`, LINK_TOKEN)
  if (!(await delShare(card))) return
  card.comment = comment
  const next = startEditing(card, { list: 'feed' })
  if (!deleted.draft) keepWords(next, deleted)
  offerUndo(deleted, next)
}

const TIME_TO_UNDO = 10_000

/** Offers to restore a deleted share, again if that fails. */
function offerUndo(deleted: CardItem, next: Editing) {
  const { card } = next
  const { draftDeleted, recommendationRemoved, undo, unscheduled } = langDoc.sharesScreen
  const { delegateRec, draft, origTitle, Title } = deleted
  showToast(draft ? draftDeleted : delegateRec ? recommendationRemoved : unscheduled, {
    title: origTitle || Title,
    article: card,
    life: TIME_TO_UNDO,
    link: {
      text: undo,
      async follow() {
        const { kind } = await addShare(deleted, { card })
        if (kind === 'saved') forgetUnsaved(next)
        else offerUndo(deleted, next)
      },
    },
  })
}

/** A new share of a shared article. When some networks refused the first share, it is only for them. */
export function shareAgain(card: CardItem, host: CardHost): Editing {
  const copy: CardItem = {
    ...cleanArticleObj(card),
    comment: card.comment,
    artReShareId: Date.now(),
    oldSURL: card.sURL,
    shareAgain: true,
  }
  const editing = startEditing(copy, host)
  const refused = failures(card).map(({ target }) => [target, !hasExpired(target)])
  if (refused.length) editing.share.socialNetworks = Object.fromEntries(refused)
  return editing
}

export const duplicateShare = (card: CardItem, _position: number, host: CardHost) => openTools(shareAgain(card, host))

/** An account owner accepts a recommendation, unless its review is pending. */
export async function scheduleRecommended(card: CardItem, position: number, host: CardHost) {
  if (card.compliant !== 0) await saveShare(startEditing(card, host, { position }), 'accept')
}

export async function removeWebShares(card: CardItem) {
  const pages = Object.keys(user.settings.socialNetworks?.extraNetworks ?? {})
  if (!pages.length) return
  const targets = Object.entries(card.socialNetworksShared ?? {})
  await updateWebShareForPost(
    card,
    Object.fromEntries(targets.map(([target, shown]) => [target, shown && !pages.includes(target)])),
  )
}

/** An article with one share for each network can only be changed on the schedule. */
export async function networkSuggestedAlert() {
  const { btnCancel, btnOk } = langDoc.controller
  if (await confirmAlert('', langDoc.multiNetworkCommentEditModal.msg, noOrYes(btnCancel, btnOk)))
    await go('main.shares.schedule', {}, true)
}
