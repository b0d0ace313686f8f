import { goesSomewhere } from '@/articles/accounts'
import { failures } from '@/articles/card/share/shareHistory'
import { hasGoneOut } from '@/articles/card/share/shareState'
import { cleanArticleObj } from '@/articles/content/cleanArticleObj'
import type { CardHost } from '@/articles/types/CardHost'
import type { CardItem } from '@/articles/types/CardItem'
import type { Share } from '@/articles/types/Share'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { pendoTrackShareEvents } from '@/session/analytics'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { mayGoOn } from '@/session/meanwhile'
import { go } from '@/session/navigation'
import { mainAcc, user } from '@/session/UserData'
import { workingCopy } from '@/session/workingCopy'
import { LINK_TOKEN } from '@/shares/linkToken'
import { knownShare, showNow } from '@/shares/knownShare'
import { showSaved } from '@/shares/cards'
import { tellSaved } from '@/shares/screens/tellSaved'
import { isEdited } from '@/shares/sending/comment'
import {
  addShare,
  delShare,
  editableCopy,
  getShares,
  shareIsExpired,
  updateWebShareForPost,
} from '@/shares/ShareArticleService'
import { showToast } from '@/ui/messages/toasts'
import { hasOwnWords } from './comment/ownWords'
import { nameFor, startEditing, type Editing } from './editing'
import { openTools, saveFromCard } from './openShareTools'
import { textsAbout } from './saving/becameOf'
import { delegationMarks } from './saving/saveShare'
import { forgetUnsaved, moveUnsaved, unsavedShare } from './unsaved/unsaved'

/** Whether the user has written something for a planned share, even if it isn't saved yet. */
function isOwnWork(card: CardItem): boolean {
  const unsaved = unsavedShare(nameFor(card))
  const latest = { ...card, ...unsaved }
  const edited = card.edited || (!!unsaved && isEdited(latest, card.comment))
  return !!card.composed || hasOwnWords(card) || hasOwnWords({ ...latest, edited })
}

/** Whether a share is still as the user saw it. If not, they hear what it has become, and its card shows that. */
const isStillSo = (card: CardItem, known = card) =>
  mayGoOn(knownShare(known), { texts: textsAbout(known), show: now => showNow(card, now) })

/** Tells what has become of a share that isn't any more what the user saw. */
export function tellOver({ known }: Editing, now: Share | null) {
  const { changed, gone, out } = textsAbout(known)
  return showAlert(!now ? gone : hasGoneOut(now) ? out : changed(now))
}

/**
 * Takes a share that hasn't gone out off the schedule, the drafts or the recommendations. If the user has written
 * something for it, it becomes a draft.
 */
export const deleteShare = (card: CardItem) => withdrawShare({ card, known: card })

export async function withdrawShare({ card, known }: Pick<Editing, 'card' | 'known'>) {
  pendoTrackShareEvents('Unschedule Share Link', {})
  if (!(await isStillSo(card, known))) return
  if (!card.draft && isOwnWork(card)) return moveToDrafts(card)

  const before = asNewShare(card)
  const keptAs = nameFor(card)
  if (!(await delShare(card))) return
  forgetUnsaved(keptAs)

  const { draftDeleted, recommendationRemoved, unscheduled } = langDoc.sharesScreen
  const done = before.draft ? draftDeleted : before.delegateRec ? recommendationRemoved : unscheduled
  async function undo(): Promise<Done> {
    const { kind } = await addShare(before, { card, given: before.comment })
    return kind === 'lost' ? undefined : kind === 'saved'
  }
  offerUndo(done, card, undo)
}

async function moveToDrafts(card: CardItem) {
  const before = asNewShare(card)
  // What an owner declines goes back to the drafts of the delegate who wrote it.
  const isDeclined = !!before.delegateRec && mainAcc()
  const ownMarks = { delegate: undefined, delegateRec: undefined, delegateScheduled: undefined, ...delegationMarks() }
  // The draft keeps the moment of the post.
  const draft = { ...before, ...(isDeclined ? {} : ownMarks), draft: true, slot: false }
  const { movedToDrafts, recommendationRemoved } = langDoc.sharesScreen
  const undo = async () => ((await isStillSo(card)) ? replaceShare(card, before) : undefined)
  await replaceShare(card, draft, () => offerUndo(isDeclined ? recommendationRemoved : movedToDrafts, card, undo))
}

/** A copy that is saved as another share. Its short link will be another one as well. */
function asNewShare(card: CardItem): CardItem {
  const { fts: _, shared: __, sURL, ...share } = editableCopy(card)
  return { ...share, comment: share.comment?.replaceAll(`${user.settings.sURLDomain}${sURL}`, LINK_TOKEN) }
}

/** Saves the share of a card anew, and only then deletes the former one: its words are never without a place. */
async function replaceShare(card: CardItem, next: CardItem, tell?: () => unknown): Promise<Done> {
  const { oid } = user
  const former = workingCopy(card)

  async function finish(saved: Share): Promise<boolean> {
    if (!(await delShare({ ...former }))) {
      if (user.oid === oid) await delShare(saved)
      return false
    }
    showSaved({ ...saved }, card)
    moveUnsaved(nameFor(former), nameFor(card))
    tell?.()
    return true
  }
  /** After a lost answer, the rest follows once the connection is back. */
  async function settle(saved?: Share) {
    if (!saved || !(await finish(saved))) void showAlert(langDoc.sharesScreen.notMoved)
    return true
  }
  const outcome = await addShare(next, { given: next.comment, settle })
  return outcome.kind === 'saved' ? finish(outcome.share) : outcome.kind === 'lost' ? undefined : false
}

const TIME_TO_UNDO = 10_000

/** Nothing: there was no answer, or the user has been told why it can't be done any more. */
type Done = boolean | undefined

/** Says what has been done, and offers to `undo` it, again if that fails. */
function offerUndo(done: string, card: CardItem, undo: () => Promise<Done>) {
  async function follow() {
    const isUndone = await undo()
    // The page may have no card that would show it.
    if (isUndone) tellSaved(card)
    else if (isUndone === false) offerUndo(done, card, undo)
  }
  showToast(done, {
    title: card.origTitle || card.Title,
    article: card,
    life: TIME_TO_UNDO,
    link: { text: langDoc.sharesScreen.undo, follow },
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

export async function duplicateShare(card: CardItem, _position: number, host: CardHost) {
  // Its time has come while the page was open: the server knows which networks have taken it.
  if (!card.posted) await whileLoading(getShares)
  return openTools(shareAgain(card, host))
}

/** An account owner accepts a recommendation, unless its review is pending. */
export async function scheduleRecommended(card: CardItem, position: number, host: CardHost) {
  if (card.compliant === 0 || card.running || shareIsExpired(card)) return
  const editing = startEditing(card, host, { position })
  const outcome = await saveFromCard(editing, 'accept')
  if (outcome?.kind === 'over') void tellOver(editing, outcome.share)
}

/** What the user has written for a share that is over goes on as a new share. */
export function goOnAsNew({ host, keptAs, known }: Editing) {
  const editing = shareAgain(known, host)
  moveUnsaved(keptAs, editing.keptAs)
  return openTools(editing)
}

export async function removeWebShares(card: CardItem) {
  const pages = Object.keys(user.settings.socialNetworks?.extraNetworks ?? {})
  if (!pages.length) return
  const targets = Object.entries(card.socialNetworksShared ?? {})
  const left = Object.fromEntries(targets.map(([target, shown]) => [target, shown && !pages.includes(target)]))
  await whileLoading(() => updateWebShareForPost(card, left))
}

/** An article with one share for each network can only be changed where these are listed. */
export async function networkSuggestedAlert({ draft }: CardItem) {
  const { btnCancel, btnOk } = langDoc.controller
  const { drafts, msg } = langDoc.multiNetworkCommentEditModal
  if (await confirmAlert('', draft ? drafts : msg, noOrYes(btnCancel, btnOk)))
    await go(draft ? 'main.shares.draft' : 'main.shares.schedule', {}, true)
}
