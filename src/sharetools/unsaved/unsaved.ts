import { useEventListener, watchDebounced } from '@vueuse/core'
import { nextTick, watch } from 'vue'
import type { CardItem } from '@/articles/types/CardItem'
import { forgetFiles, keepFiles, keptFiles, newKey } from '@/platform/keptFiles'
import { session } from '@/platform/storage'
import { workingCopy } from '@/session/workingCopy'
import { isNewPost, type Editing } from '../editing'
import { takesMedia, type Medium } from '../media/Medium'
import { forgetUnfinishedShare, hideBarWhileOpen, noteUnfinishedShare } from './unfinishedShare'

/** What the user has written and attached in the share tools: it outlives a reload and other pages. */
interface Unsaved {
  share: Partial<CardItem>
  rows: ReturnType<typeof rowsOf>
  /** The key under which its files are stored. */
  files: number
}

// What is kept.

const wordsOf = ({ comment = '', linkedinMentions = [], networkSuggestedComments }: CardItem) => ({
  comment,
  linkedinMentions,
  networkSuggestedComments,
})

const rowsOf = ({ rows = [] }: Editing) =>
  rows.map(({ hasOwnComment, oid, selected, share }) => ({ oid, selected, hasOwnComment, words: wordsOf(share) }))

/** New posts and drafts are kept whole; of other shares, only what the user can change. */
function shareToKeep({ card, share }: Editing): Partial<CardItem> {
  const { Image, Images, socialNetworks } = share
  return takesMedia(card) ? share : { ...wordsOf(share), Image, Images, socialNetworks }
}

/** As a text to compare: while this is as it was at the opening, there is nothing to keep. */
const written = (editing: Editing) =>
  JSON.stringify([wordsOf(editing.share), editing.share.Link, editing.share.Images, rowsOf(editing)])

function bringBack(editing: Editing, unsaved: Unsaved) {
  const { rows = [], share } = editing
  const { networkSuggestedComments, ...others } = unsaved.share
  editing.changedMoment = others.slot === false
  Object.assign(share, others)
  if (share.networkSuggestedComments && networkSuggestedComments) Object.assign(share, { networkSuggestedComments })
  for (const { words, ...choice } of unsaved.rows) {
    const row = rows.find(({ oid }) => oid === choice.oid)
    if (!row) continue
    Object.assign(row, choice)
    Object.assign(row.share, words)
  }
}

// From the opening of the share tools until the share is saved or given up.

export const isUnsaved = ({ keptAs }: Editing) => !!session.get(keptAs)

/** Brings back what the user left unsaved, and keeps what they write from now on. */
export function keepUnsaved(editing: Editing) {
  const { keptAs } = editing
  hideBarWhileOpen()
  const atFirst = written(editing)
  const left = session.read<Unsaved>(keptAs)
  if (left) bringBack(editing, left)
  const files = left?.files ?? newKey()

  function keep() {
    if (editing.isFinished) return
    if (written(editing) === atFirst && !editing.media.length) return forget(keptAs)
    session.write(keptAs, { share: shareToKeep(editing), rows: rowsOf(editing), files } satisfies Unsaved)
    // The compose page itself leads back to a new post.
    if (!isNewPost(editing)) noteUnfinishedShare(editing)
  }
  watchDebounced(() => JSON.stringify([shareToKeep(editing), rowsOf(editing), editing.media.length]), keep, {
    debounce: 300,
  })
  useEventListener('pagehide', keep)
  keepMedia(editing, files, !!left)
}

function keepMedia(editing: Editing, key: number, comesBack: boolean) {
  watch(
    () => editing.media.map(({ file }) => file),
    () => comesBack || void keepFiles(key, workingCopy(editing.media)),
  )
  async function bringBackMedia() {
    const media = await keptFiles<Medium[]>(key)
    if (media?.length) editing.media = media
    await nextTick()
    comesBack = false
  }
  if (comesBack) void bringBackMedia()
}

/** Keeps the words of a deleted share for the next time that its article is opened. */
export function keepWords({ keptAs }: Editing, share: CardItem) {
  if (share.comment) session.write(keptAs, { share: wordsOf(share), rows: [], files: newKey() } satisfies Unsaved)
}

function forget(keptAs: string) {
  session.remove(keptAs)
  forgetUnfinishedShare(keptAs)
}

/** To be called when the share is saved or given up. */
export function forgetUnsaved(editing: Editing) {
  const left = session.read<Unsaved>(editing.keptAs)
  if (left) void forgetFiles(left.files)
  forget(editing.keptAs)
  editing.isFinished = true
}
