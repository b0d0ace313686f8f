import { onScopeDispose } from 'vue'
import { isPlanned } from '@/articles/card/facts'
import { openers } from '@/articles/openers'
import { allTexts, langDoc } from '@/session/LangService'
import { unsavedPlace, useUnsaved } from '@/session/unsaved'
import { fillText } from '@/texts/fillText'
import { truncateText } from '@/ui/format/texts'
import { hide, show, type SnackBarOptions } from '@/ui/messages/snackBar'
import { showToast } from '@/ui/messages/toasts'
import type { Editing } from '../editing'

/** The latest share in this tab that is neither saved nor given up: after a new start, a bar leads back to it. */
interface UnfinishedShare extends Pick<Editing, 'card' | 'host' | 'position' | 'keptAs'> {
  toSeveralOwners: boolean
}

const NAME = 'unfinished share'
const place = () => unsavedPlace<UnfinishedShare>(NAME)

export function keepUnfinishedShare({ card, host, keptAs, position, rows }: Editing, isUnfinished: () => boolean) {
  const { filter, list, view } = host
  useUnsaved<UnfinishedShare>(NAME, () =>
    isUnfinished()
      ? // A running save ends with the page.
        { card: { ...card, running: false }, host: { filter, list, view }, keptAs, position, toSeveralOwners: !!rows }
      : undefined,
  )
}

export function forgetUnfinishedShare({ keptAs }: Editing) {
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
  openTools++
  onScopeDispose(() => openTools--)
  hideBar()
}

export async function offerUnfinishedShare() {
  if (!place().read()) return
  await allTexts()
  const unfinished = place().read()
  if (!unfinished || openTools) return
  const { card, host, position = 0, toSeveralOwners } = unfinished
  async function open() {
    await openers.openShareTools(card, { type: 'edit', position }, host, toSeveralOwners)
    // The page may have no card that would show it.
    if (card.shared && isPlanned(card.postTime)) showToast(langDoc.shareTools.newPostScheduled, { title: card.Title })
  }
  const title = truncateText(TITLE_LENGTH, card.origTitle || card.Title)
  bar = {
    message: fillText(langDoc.shareTools.unfinished, { '[title]': title }),
    buttonName: langDoc.sharedTerms.continue,
    buttonFunction: () => void open(),
    dismissed: () => place().write(undefined),
    time: TIME_TO_ANSWER,
  }
  void show(bar)
}
