import { onScopeDispose } from 'vue'
import { isPlanned } from '@/articles/card/facts'
import { openers } from '@/articles/openers'
import { session } from '@/platform/storage'
import { allTexts, langDoc } from '@/session/LangService'
import { accountKey } from '@/session/UserData'
import { fillText } from '@/texts/fillText'
import { truncateText } from '@/ui/format/texts'
import { hide, show, type SnackBarOptions } from '@/ui/messages/snackBar'
import { showToast } from '@/ui/messages/toasts'
import type { Editing } from '../editing'

/** The latest share that somebody has begun, in this tab, and that isn't saved or given up. */
interface Begun extends Pick<Editing, 'card' | 'host' | 'position' | 'keptAs'> {
  account: string
  toSeveralOwners: boolean
}

const KEY = 'share begun'

let bar: SnackBarOptions | undefined
const lowerBar = () => void (bar && hide(bar))

/** How many share tools are open: the bar isn't needed where the share is, and would lie over its buttons. */
let openTools = 0

/** Keeps the bar down for as long as the share tools are open. */
export function keepBarDown() {
  openTools++
  onScopeDispose(() => openTools--)
  lowerBar()
}

export function noteBegun({ card, host, keptAs, position, rows }: Editing) {
  const { filter, list, view } = host
  const begun: Begun = {
    // Whatever is under way ends with the page.
    card: { ...card, running: false },
    host: { filter, list, view },
    keptAs,
    position,
    toSeveralOwners: !!rows,
    account: accountKey(),
  }
  session.write(KEY, begun)
}

export function forgetBegun(keptAs: string) {
  if (session.read<Begun>(KEY)?.keptAs !== keptAs) return
  session.remove(KEY)
  lowerBar()
}

const TITLE = 60
const TIME_TO_ANSWER = 30_000

/** Says which share has been begun and not finished, and leads back to it, wherever its card is by now. */
export async function offerBegun() {
  if (!session.get(KEY)) return
  await allTexts()
  const begun = session.read<Begun>(KEY)
  if (begun?.account !== accountKey() || openTools) return
  const { card, host, position = 0, toSeveralOwners } = begun
  /** Its card may be on no page: somebody has to say what became of it. */
  async function open() {
    await openers.openShareTools(card, { type: 'edit', position }, host, toSeveralOwners)
    if (card.shared && isPlanned(card.postTime)) showToast(langDoc.shareTools.newPostScheduled, { title: card.Title })
  }
  bar = {
    message: fillText(langDoc.shareTools.unfinished, { '[title]': truncateText(TITLE, card.origTitle || card.Title) }),
    buttonName: langDoc.sharedTerms.continue,
    buttonFunction: () => void open(),
    dismissed: () => session.remove(KEY),
    time: TIME_TO_ANSWER,
  }
  void show(bar)
}
