import { goesSomewhere } from '@/articles/accounts'
import { failures } from '@/articles/card/share/shareHistory'
import { cleanArticleObj } from '@/articles/content/cleanArticleObj'
import type { CardHost } from '@/articles/types/CardHost'
import type { CardItem } from '@/articles/types/CardItem'
import { confirmAlert, noOrYes } from '@/session/alerts'
import { pendoTrackShareEvents } from '@/session/analytics'
import { langDoc } from '@/session/LangService'
import { go } from '@/session/navigation'
import { mainAcc, user } from '@/session/UserData'
import { LINK_TOKEN } from '@/shares/commentLength'
import { cardsOf, showOtherShare } from '@/shares/records'
import { isEdited } from '@/shares/sending/comment'
import { addShare, delShare, editableCopy, shareIsExpired, updateWebShareForPost } from '@/shares/ShareArticleService'
import { showToast } from '@/ui/messages/toasts'
import { givenComment, hasOwnWords } from './comment/givenComments'
import { startEditing, type Editing } from './editing'
import { openTools, saveFromCard } from './openShareTools'
import { delegationMarks } from './saving/saveShare'
import { forgetUnfinishedShare } from './unsaved/unfinishedShare'
import { forgetUnsaved, unsavedShare } from './unsaved/unsaved'

/** Whether the user has written something for a planned share, even if it isn't saved yet. */
function isOwnWork(card: CardItem): boolean {
  const unsaved = unsavedShare(startEditing(card, { list: 'schedule' }))
  const latest = { ...card, ...unsaved }
  const edited = card.edited || (!!unsaved && isEdited(latest, card.comment))
  return !!card.composed || hasOwnWords(card) || hasOwnWords({ ...latest, edited })
}

/**
 * Takes a share that hasn't gone out off the schedule, the drafts or the recommendations. If the user has written
 * something for it, it becomes a draft.
 */
export async function deleteShare(card: CardItem) {
  pendoTrackShareEvents('Unschedule Share Link', {})
  if (!card.draft && isOwnWork(card)) return moveToDrafts(card)
  const former = startEditing(card, { list: 'feed' })
  const { fts: _, shared: __, sURL, ...deleted } = editableCopy(card)
  // Its short link is deleted as well.
  deleted.comment = deleted.comment?.replaceAll(`${user.settings.sURLDomain}${sURL}`, LINK_TOKEN)
  const comment = givenComment(card)
  const cards = cardsOf(card)
  if (!(await delShare(card))) return
  for (const shown of cards) shown.comment = comment
  showOtherShare({ ...deleted, sURL })
  forgetUnsaved(former)

  const { draftDeleted, recommendationRemoved, unscheduled } = langDoc.sharesScreen
  const done = deleted.draft ? draftDeleted : deleted.delegateRec ? recommendationRemoved : unscheduled
  offerUndo(done, cards[0] ?? card, deleted)
}

async function moveToDrafts(card: CardItem) {
  const before = editableCopy(card)
  const { movedToDrafts, recommendationRemoved } = langDoc.sharesScreen
  // What an owner declines goes back to the drafts of the delegate who wrote it.
  const isDeclined = !!before.delegateRec && mainAcc()
  const ownMarks = { delegate: undefined, delegateRec: undefined, delegateScheduled: undefined, ...delegationMarks() }
  const draft = { ...before, ...(isDeclined ? {} : ownMarks), draft: true }
  if ((await addShare(draft, { card })).kind !== 'saved') return
  showOtherShare(draft)
  // Changes that weren't saved come back when the draft is opened.
  forgetUnfinishedShare(startEditing(card, { list: 'drafts' }))
  offerUndo(isDeclined ? recommendationRemoved : movedToDrafts, card, before)
}

const TIME_TO_UNDO = 10_000

/** Says what has been done, and offers to bring the share back as it was `before`, again if that fails. */
function offerUndo(done: string, card: CardItem, before: CardItem) {
  showToast(done, {
    title: before.origTitle || before.Title,
    article: card,
    life: TIME_TO_UNDO,
    link: {
      text: langDoc.sharesScreen.undo,
      async follow() {
        if ((await addShare(before, { card, given: before.comment })).kind !== 'saved') offerUndo(done, card, before)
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
  const editing = startEditing(copy, { ...host, allowDelete: false })
  const refused = failures(card).map(({ target }) => [
    target,
    goesSomewhere({ ...card, socialNetworks: { [target]: true } }),
  ])
  if (refused.length) editing.share.socialNetworks = Object.fromEntries(refused)
  return editing
}

export const duplicateShare = (card: CardItem, _position: number, host: CardHost) => openTools(shareAgain(card, host))

/** An account owner accepts a recommendation, unless its review is pending. */
export async function scheduleRecommended(card: CardItem, position: number, host: CardHost) {
  if (card.compliant !== 0 && !card.running && !shareIsExpired(card))
    await saveFromCard(startEditing(card, host, { position }), 'accept')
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
