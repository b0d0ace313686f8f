import { cleanArticleObj } from '@/articles/content/cleanArticleObj'
import type { CardHost } from '@/articles/types/CardHost'
import type { CardItem } from '@/articles/types/CardItem'
import { pendoTrackShareEvents } from '@/session/analytics'
import { confirmAlert, noOrYes } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { go } from '@/session/navigation'
import { user } from '@/session/UserData'
import { delShare, updateWebShareForPost } from '@/shares/ShareArticleService'
import { startEditing } from './editing'
import { givenComment } from './givenComments'
import { openTools } from './openShareTools'
import { saveShare } from './saving/saveShare'

/** Takes a share off the schedule, a draft off the drafts, or a recommendation back. */
export async function deleteShare(card: CardItem) {
  pendoTrackShareEvents('Unschedule Share Link', {})
  const comment = givenComment(card)
  if (await delShare(card)) card.comment = comment
}

/** Opens the share tools on a new share of what has been shared before. */
export function duplicateShare(card: CardItem, _position: number, host: CardHost) {
  const copy: CardItem = {
    ...cleanArticleObj(card),
    comment: card.comment,
    artReShareId: Date.now(),
    oldSURL: card.sURL,
    shareAgain: true,
  }
  return openTools(startEditing(copy, host))
}

/** An account owner takes over what a delegate has recommended. One that is still being reviewed has to wait. */
export async function scheduleRecommended(card: CardItem, position: number, host: CardHost) {
  if (card.compliant !== 0) await saveShare(startEditing(card, host, { position }), 'accept')
}

/** Takes a share off the person's web-share pages. */
export async function removeWebShares(card: CardItem) {
  const pages = Object.keys(user.settings.socialNetworks?.extraNetworks ?? {})
  if (!pages.length) return
  const targets = Object.entries(card.socialNetworksShared ?? {})
  await updateWebShareForPost(
    card,
    Object.fromEntries(targets.map(([target, shown]) => [target, shown && !pages.includes(target)])),
  )
}

/** Each network has a share of its own, which are changed on the schedule. */
export async function networkSuggestedAlert() {
  const { btnCancel, btnOk } = langDoc.controller
  if (await confirmAlert('', langDoc.multiNetworkCommentEditModal.msg, noOrYes(btnCancel, btnOk)))
    await go('main.shares.schedule', {}, true)
}
