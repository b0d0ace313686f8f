/*
 * Remembers the latest share that was left unfinished and offers it again in a snack bar. There is
 * a single place for it, which holds what is needed to reopen the tools; what the user wrote lies
 * apart, under `keptAs`. Before the bar is shown, `hasArrived` checks whether the share was saved
 * after all, and then clears both. The module keeps the current bar and the number of open tools,
 * so that the two don't appear together.
 */
import { onScopeDispose } from 'vue'
import { beingSaved } from '@/articles/card/shown'
import { openers } from '@/articles/openers'
import type { CardItem } from '@/articles/types/CardItem'
import { keptFiles } from '@/platform/keptFiles'
import { allTexts, langDoc } from '@/session/LangService'
import { go } from '@/session/navigation'
import { unsavedPlace, useUnsaved } from '@/session/unsaved'
import { tellSaved } from '@/shares/screens/tellSaved'
import { isRepeated, unansweredShare } from '@/shares/sending/lostShares'
import { signsOf } from '@/shares/sending/request'
import { fillText } from '@/texts/fillText'
import { truncateText } from '@/ui/format/texts'
import { hide, show, type SnackBarOptions } from '@/ui/messages/snackBar'
import { showToast } from '@/ui/messages/toasts'
import { isNewPost, type Editing } from '../editing'
import type { Medium } from '../media/Medium'
import { UNFINISHED_SHARE, type UnfinishedShare } from './latestUnfinished'

const place = () => unsavedPlace<UnfinishedShare>(UNFINISHED_SHARE)

export function keepUnfinishedShare({ card, host, keptAs, position, rows }: Editing, isUnfinished: () => boolean) {
  // Callbacks of the host such as `saved` are left out of what is kept; `offerUnfinishedShare`
  // supplies `saved` again.
  const { filter, list, view } = host
  useUnsaved<UnfinishedShare>(UNFINISHED_SHARE, () =>
    isUnfinished() ? { card, host: { filter, list, view }, keptAs, position, toSeveralOwners: !!rows } : undefined,
  )
}

export function forgetUnfinishedShare(keptAs: string) {
  // Another share may have taken the place since. Its entry and its bar must stay.
  if (place().read()?.keptAs !== keptAs) return
  place().write(undefined)
  hideBar()
}

// The bar.

const TITLE_LENGTH = 60
const TIME_TO_ANSWER = 30_000

let bar: SnackBarOptions | undefined
const hideBar = () => void (bar && hide(bar))

let openTools = 0

/** The bar would cover the buttons of the share tools. */
export function hideBarWhileOpen() {
  // The count falls when the surrounding scope ends, so this must be called inside one. Otherwise
  // the bar would stay away for good.
  openTools++
  onScopeDispose(() => openTools--)
  hideBar()
}

/** Whether a share was saved just as the user has left it, although the answer got lost. The user hears it then. */
export async function hasArrived(keptAs: string): Promise<boolean> {
  const left = unsavedPlace<{ share: CardItem; files: number }>(keptAs).read()
  if (!left || beingSaved.has(keptAs)) return false
  const { findEarlier, forget } = unansweredShare(`${left.files}`)
  const earlier = await findEarlier()
  if (!earlier) return false
  const media = (await keptFiles<Medium[]>(left.files)) ?? []
  // What was left overrides what was sent, so a later change by the user shows up in the
  // comparison. The result is then false, and the entries stay.
  const share = { ...earlier.sent.share, ...left.share }
  if (!isRepeated(earlier.sent, { share, files: signsOf(media.map(({ file }) => file)) })) return false
  forget()
  unsavedPlace(keptAs).write(undefined)
  place().write(undefined)
  showToast(langDoc.shareTools.arrivedAfterAll, { title: share.origTitle || share.Title })
  return true
}

export async function offerUnfinishedShare() {
  // Asked again after each wait: if the tools have been opened or the place cleared in the
  // meantime, no bar appears.
  const find = () => (openTools ? undefined : place().read())
  if (!find()) return
  await allTexts()
  const left = find()
  if (!left || (await hasArrived(left.keptAs))) return
  // Meanwhile the user may have gone on with it, or switched accounts.
  const unfinished = find()
  if (!unfinished) return
  const { card, host, keptAs, position = 0, toSeveralOwners } = unfinished
  // The page may have no card that would show what is saved.
  const open = () =>
    isNewPost({ keptAs })
      ? go('main.compose')
      : openers.openShareTools(card, { type: 'edit', position, keptAs }, { ...host, saved: tellSaved }, toSeveralOwners)
  const title = truncateText(TITLE_LENGTH, card.origTitle || card.Title)
  bar = {
    message: title ? fillText(langDoc.shareTools.unfinished, { '[title]': title }) : langDoc.shareTools.unfinishedPost,
    buttonName: langDoc.sharedTerms.continue,
    buttonFunction: () => void open(),
    // Gives up the way back, but leaves the entries under `keptAs` as they are.
    dismissed: () => place().write(undefined),
    time: TIME_TO_ANSWER,
  }
  void show(bar)
}
