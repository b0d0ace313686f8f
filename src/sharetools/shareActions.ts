import { goesSomewhere } from '@/articles/accounts'
import { failures } from '@/articles/card/share/shareHistory'
import { asSeen, nameOf, readGivenComment } from '@/articles/card/shown'
import { cleanArticleObj } from '@/articles/content/cleanArticleObj'
import { savedId, shareWith } from '@/articles/content/shares'
import { onlyWhere } from '@/articles/targetKeys'
import type { CardHost } from '@/articles/types/CardHost'
import type { CardItem } from '@/articles/types/CardItem'
import type { Share } from '@/articles/types/Share'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { pendoTrackShareEvents } from '@/session/analytics'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { go } from '@/session/navigation'
import { mainAcc, user } from '@/session/UserData'
import { LINK_TOKEN } from '@/shares/linkToken'
import { tellSaved } from '@/shares/screens/tellSaved'
import { isEdited } from '@/shares/sending/comment'
import {
  addShare,
  delShare,
  editableCopy,
  getShares,
  shareIsExpired,
  updateWebShareForPost,
  type SaveOutcome,
} from '@/shares/ShareArticleService'
import { showToast } from '@/ui/messages/toasts'
import { hasOwnWords } from './comment/suggested/wording'
import { startEditing, toShareAgain, type Editing } from './editing'
import { openTools, saveFromCard } from './openShareTools'
import { isStillSo, tellOver } from './saving/elsewhere'
import { delegationMarks } from './saving/saveShare'
import { endEditing, forgetUnsaved, hasEntries, moveUnsaved, unsavedShare } from './unsaved/unsaved'

/** Whether the user has written something for a planned share, even if it isn't saved yet. */
function isOwnWork(card: CardItem): boolean {
  const unsaved = unsavedShare(nameOf(card))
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
  const seen = asSeen(card)
  if (!(await isStillSo(seen))) return
  if (!seen.draft && isOwnWork(seen)) return moveToDrafts(seen)
  if (!(await delShare(seen))) return
  forgetUnsaved(nameOf(seen))
  void readGivenComment(seen)

  const { draftDeleted, recommendationRemoved, unscheduled } = langDoc.sharesScreen
  const done = seen.draft ? draftDeleted : seen.delegateRec ? recommendationRemoved : unscheduled
  offerUndo(done, seen, () => addShare(asNewShare(seen), { given: seen.comment }))
}

async function moveToDrafts(seen: CardItem) {
  // What an owner declines goes back to the drafts of the delegate who wrote it.
  const isDeclined = !!seen.delegateRec && mainAcc()
  const ownMarks = { delegate: undefined, delegateRec: undefined, delegateScheduled: undefined, ...delegationMarks() }
  // The draft keeps the moment of the post.
  const draft = { ...asNewShare(seen), ...(isDeclined ? {} : ownMarks), draft: true, slot: false }
  const { movedToDrafts, recommendationRemoved } = langDoc.sharesScreen
  const done = isDeclined ? recommendationRemoved : movedToDrafts
  await replaceShare(seen, draft, saved =>
    offerUndo(done, seen, async () => ((await isStillSo(saved)) ? replaceShare(saved, asNewShare(seen)) : undefined)),
  )
}

/** A copy that is saved as another share. Its short link will be another one as well. */
function asNewShare(seen: CardItem): CardItem {
  const { shared: _, sURL, ...share } = editableCopy(seen)
  return { ...share, comment: share.comment?.replaceAll(`${user.settings.sURLDomain}${sURL}`, LINK_TOKEN) }
}

/** Saves a share anew, and only then deletes the former one: its words are never without a place. */
async function replaceShare(
  former: CardItem,
  next: CardItem,
  tell?: (saved: Share) => unknown,
): Promise<SaveOutcome | undefined> {
  async function finish(saved: Share): Promise<boolean> {
    if (!(await delShare(former))) {
      await delShare(saved)
      return false
    }
    moveUnsaved(nameOf(former), nameOf(saved))
    tell?.(saved)
    return true
  }
  /** After a lost answer, the rest follows once the connection is back. */
  async function settle(saved?: Share) {
    if (!saved || !(await finish(saved))) void showAlert(langDoc.sharesScreen.notMoved)
    return true
  }
  const outcome = await addShare(next, { given: next.comment, settle })
  if (outcome.kind !== 'saved') return outcome
  return (await finish(outcome.share)) ? outcome : { kind: 'refused', answer: former }
}

const TIME_TO_UNDO = 10_000

/** Says what has been done, and offers to `undo` it, again if that is refused. */
function offerUndo(done: string, seen: CardItem, undo: () => Promise<SaveOutcome | undefined>) {
  async function follow() {
    const outcome = await undo()
    // The page may have no card that would show it.
    if (outcome?.kind === 'saved') tellSaved(outcome.share)
    else if (outcome && outcome.kind !== 'lost') offerUndo(done, seen, undo)
  }
  showToast(done, {
    title: seen.origTitle || seen.Title,
    article: seen,
    life: TIME_TO_UNDO,
    link: { text: langDoc.sharesScreen.undo, follow },
  })
}

/** A new share of a shared article. When some networks refused the first share, it is only for them. */
export function shareAgain(card: CardItem, host: CardHost): Editing {
  const editing = startEditing(toShareAgain(card), host)
  const refused = failures(card).map(({ target }) => [
    target,
    goesSomewhere({ ...card, socialNetworks: { [target]: true } }),
  ])
  if (refused.length) editing.share.socialNetworks = Object.fromEntries(refused)
  return editing
}

export async function duplicateShare(card: CardItem, _position: number, host: CardHost) {
  // Its time has come while the page was open: the server knows which networks have taken it.
  if (!card.posted) await whileLoading(getShares)
  return openTools(shareAgain(shareWith(savedId(card)) ?? card, host))
}

/** An account owner accepts a recommendation, unless its review is pending. */
export async function scheduleRecommended(card: CardItem, position: number, host: CardHost) {
  if (card.compliant === 0 || card.running || shareIsExpired(card)) return
  const editing = startEditing(card, host, { position })
  const outcome = await saveFromCard(editing, 'accept')
  if (outcome?.kind === 'over') void goOnAfter(editing, outcome.share)
}

/** The share isn't any more what the user saw. What they have written for it can be a new share. */
export async function goOnAfter(editing: Editing, now: Share | null) {
  const { card, host, keptAs } = editing
  const isWritten = hasEntries(editing)
  if (!isWritten) endEditing(editing)
  await tellOver(card, now)
  if (!isWritten) return
  // In a post of their own, the user can still change everything.
  const copy = card.composed ? cleanArticleObj(card) : toShareAgain(card)
  const next = startEditing(copy, host, { isAnother: true, keptAs: `again ${card.sURL}` })
  moveUnsaved(keptAs, next.keptAs)
  await openTools(next)
}

export async function removeWebShares(card: CardItem) {
  const pages = Object.keys(user.settings.socialNetworks?.extraNetworks ?? {})
  if (!pages.length) return
  const left = onlyWhere(card.socialNetworksShared, target => !pages.includes(target))
  await whileLoading(() => updateWebShareForPost(card, left))
}

/** An article with one share for each network can only be changed where these are listed. */
export async function networkSuggestedAlert({ draft }: CardItem) {
  const { btnCancel, btnOk } = langDoc.controller
  const { drafts, msg } = langDoc.multiNetworkCommentEditModal
  if (await confirmAlert('', draft ? drafts : msg, noOrYes(btnCancel, btnOk)))
    await go(draft ? 'main.shares.draft' : 'main.shares.schedule', {}, true)
}
