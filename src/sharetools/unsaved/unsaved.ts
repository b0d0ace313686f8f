import { nextTick, watch } from 'vue'
import { beingSaved, pageFields, pick } from '@/articles/card/shown'
import { channelsOf } from '@/articles/content/permissions'
import { savedId } from '@/articles/content/shares'
import { chosenTargets, sameTarget } from '@/articles/targetKeys'
import type { CardItem } from '@/articles/types/CardItem'
import type { Share } from '@/articles/types/Share'
import { forgetFiles, keepFiles, keptFiles } from '@/platform/keptFiles'
import { unsavedPlace, useUnsaved } from '@/session/unsaved'
import { user } from '@/session/UserData'
import { workingCopy } from '@/session/workingCopy'
import { without } from '@/shares/sending/request'
import { isFuture, toDate } from '@/ui/format/dates'
import { startEditing, type Editing } from '../editing'
import { removeLink } from '../media/attach'
import { takesEdits, takesMedia, whileAdding, type Medium } from '../media/Medium'
import { forgetUnfinishedShare, hideBarWhileOpen, keepUnfinishedShare } from './unfinishedShare'

/** What the user has entered in the share tools: it outlives a reload and other pages. */
interface Unsaved extends Pick<Editing, 'tab' | 'when'> {
  share: Partial<CardItem>
  rows: ReturnType<typeof rowsOf>
  typedLink: string
  /** The key under which its files are stored. */
  files: number
  /** The id of the first X account: another one may get its place. */
  xAccount?: string
}

// What the user can enter.

const wordsOf = ({ comment = '', linkedinMentions = [], networkSuggestedComments }: CardItem) => ({
  comment,
  linkedinMentions,
  networkSuggestedComments,
})

const rowsOf = ({ rows = [] }: Editing) =>
  rows.map(({ hasOwnComment, oid, selected, share }) => ({
    ...{ oid, selected, hasOwnComment },
    words: { ...wordsOf(share), socialNetworks: share.socialNetworks },
  }))

/** The moment that the user has chosen in place of the share's own or the proposed one. */
function chosenMoment({ card, share }: Editing): Partial<CardItem> | undefined {
  const { postTime, slot } = share
  const isChosen = slot === false && toDate(postTime)?.getTime() !== toDate(card.postTime)?.getTime()
  return isChosen ? { postTime, slot } : undefined
}

/** All entries, as a text to compare: while they are as at the opening, nothing can get lost. */
function entriesOf(editing: Editing): string {
  const { media, share, typedLink } = editing
  const { Images, Link, notes = '' } = share
  return JSON.stringify([
    ...[wordsOf(share), notes, Link, typedLink.trim(), Images, media.map(({ id }) => id)],
    ...[chosenTargets(share).sort(), chosenMoment(editing), rowsOf(editing)],
  ])
}

/** Whether the user has changed anything of a saved share. */
export const hasEntries = (editing: Editing) =>
  entriesOf(editing) !== entriesOf(startEditing(editing.card, editing.host))

/** What the user can change in any share, and in a planned post. */
const ofShare = [
  ...(['comment', 'linkedinMentions', 'networkSuggestedComments'] as const),
  ...(['notes', 'Image', 'Images', 'socialNetworks'] as const),
]
const ofPost = [...ofShare, ...pageFields, 'composed', 'shareFormat'] as const

/** New posts and drafts are kept whole; of other shares, only what the user can change. */
function shareToKeep(editing: Editing): Partial<CardItem> {
  const { card } = editing
  // Entries for a saved share may go on as a new one.
  const share = savedId(card) ? without(editing.share, ['auid', 'sURL', 'shared', 'draft']) : editing.share
  if (takesMedia(card)) return share
  return { ...pick(share, takesEdits(card) ? ofPost : ofShare), ...chosenMoment(editing) }
}

const firstXAccount = () => user.settings.socialNetworks?.Twitter?.id

function bringBack(editing: Editing, { rows: keptRows, share: kept, tab, typedLink, when, xAccount }: Unsaved) {
  const { rows = [], share } = editing
  const { networkSuggestedComments, postTime, slot, ...others } = kept
  // In place of a moment that has passed, the next one is proposed.
  if (isFuture(postTime)) {
    editing.changedMoment = slot === false
    Object.assign(share, { postTime, slot })
  }
  Object.assign(editing, { typedLink, when })
  if (channelsOf(share).includes(tab)) editing.tab = tab
  // A link that the user has removed stays away.
  if (others.composed && !others.Link) removeLink(editing)
  Object.assign(share, others)
  if (xAccount && others.socialNetworks)
    share.socialNetworks = Object.fromEntries(
      Object.entries(others.socialNetworks).map(([key, on]) => [sameTarget(key, xAccount, firstXAccount()), on]),
    )
  if (share.networkSuggestedComments && networkSuggestedComments) Object.assign(share, { networkSuggestedComments })
  for (const { words, ...choice } of keptRows) {
    const row = rows.find(({ oid }) => oid === choice.oid)
    if (!row) continue
    Object.assign(row, choice)
    Object.assign(row.share, words)
  }
}

// From the opening of the share tools until the share is saved or given up.

const usual: Unsaved = { share: {}, rows: [], tab: 'social', typedLink: '', when: 'date', files: 0 }
const placeOf = (keptAs: string) => unsavedPlace<Unsaved>(keptAs, usual)

export const isUnsaved = (keptAs: string) => !!placeOf(keptAs).read()
export const unsavedShare = (keptAs: string) => placeOf(keptAs).read()?.share

/** Whether the kept post has anything beside a link, which is quickly entered again. */
export function isWritten(keptAs: string): boolean {
  const kept = placeOf(keptAs).read()
  if (!kept) return false
  const { comment, Images, Link, networkSuggestedComments = {}, notes } = kept.share
  return (
    !(Link || kept.typedLink) ||
    !!(comment || notes || Images?.length || Object.values(networkSuggestedComments).some(Boolean))
  )
}

/** Brings back what the user left unsaved, and keeps what they enter from now on. */
export function keepUnsaved(editing: Editing) {
  hideBarWhileOpen()
  // The user may come back while a new post is being saved.
  const isComplete = beingSaved.has(editing.keptAs)
  const entries = () => entriesOf(editing)
  const atFirst = entriesOf(isComplete ? startEditing(editing.card, editing.host) : editing)
  const isChanged = () => entries() !== atFirst
  const isToKeep = () => !editing.isFinished && isChanged()

  const xAccount = firstXAccount()
  const entered = () => {
    const { id: files, tab, typedLink, when } = editing
    if (!isToKeep()) return undefined
    return { share: shareToKeep(editing), rows: rowsOf(editing), tab, typedLink, when, files, xAccount }
  }
  const { left } = useUnsaved<Unsaved>(editing.keptAs, entered, { ...usual, files: editing.id })
  if (left) editing.id = left.files
  if (left && !isComplete) bringBack(editing, left)
  keepMedia(editing, !!left && !isComplete)
  keepUnfinishedShare(editing, isToKeep)
  return { entries, isChanged }
}

function keepMedia(editing: Editing, comesBack: boolean) {
  watch(
    () => editing.media.map(({ file }) => file),
    () => comesBack || void keepFiles(editing.id, workingCopy(editing.media)),
  )
  async function bringBackMedia() {
    const media = await keptFiles<Medium[]>(editing.id)
    if (media?.length) editing.media = media
    await nextTick()
    comesBack = false
  }
  // A large video takes a while.
  if (comesBack) void whileAdding(editing, bringBackMedia)
}

/** For a share that has taken the place of another one. */
export function moveUnsaved(from: string, to: string) {
  placeOf(to).write(placeOf(from).read())
  placeOf(from).write(undefined)
  forgetUnfinishedShare(from)
}

export function forgetUnsaved(keptAs: string) {
  const left = placeOf(keptAs).read()
  if (left) void forgetFiles(left.files)
  placeOf(keptAs).write(undefined)
  forgetUnfinishedShare(keptAs)
}

/** To be called when the share is saved or given up. */
export function endEditing(editing: Editing, saved?: Share) {
  forgetUnsaved(editing.keptAs)
  Object.assign(editing, { saved, isFinished: true })
}
