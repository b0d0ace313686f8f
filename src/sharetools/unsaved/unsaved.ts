import { useEventListener, watchDebounced } from '@vueuse/core'
import { nextTick, watch } from 'vue'
import type { CardItem } from '@/articles/types/CardItem'
import { forgetFiles, keepFiles, keptFiles, newKey } from '@/platform/keptFiles'
import { session } from '@/platform/storage'
import { workingCopy } from '@/session/workingCopy'
import { isNewPost, type Editing } from '../editing'
import { takesMedia, type Medium } from '../media/Medium'
import { forgetBegun, keepBarDown, noteBegun } from './unfinishedShare'

/** What somebody has written and attached in the share tools outlives a reload, and the way to another page. */
interface Unsaved {
  share: Partial<CardItem>
  rows: ReturnType<typeof rowsOf>
  /** The key of its files. */
  files: number
}

const wordsOf = ({ comment = '', linkedinMentions = [], networkSuggestedComments }: CardItem) => ({
  comment,
  linkedinMentions,
  networkSuggestedComments,
})

/** What is chosen and written for single accounts. */
const rowsOf = ({ rows = [] }: Editing) =>
  rows.map(({ hasOwnComment, oid, selected, share }) => ({ oid, selected, hasOwnComment, words: wordsOf(share) }))

export const isUnsaved = ({ keptAs }: Editing) => !!session.get(keptAs)

export function forgetUnsaved(editing: Editing) {
  const left = session.read<Unsaved>(editing.keptAs)
  if (left) void forgetFiles(left.files)
  session.remove(editing.keptAs)
  forgetBegun(editing.keptAs)
  editing.isSettled = true
}

/** Has the share tools begin with these words when the article is opened the next time. */
export function keepWords(editing: Editing, share: CardItem) {
  if (share.comment)
    session.write(editing.keptAs, { share: wordsOf(share), rows: [], files: newKey() } satisfies Unsaved)
}

function bringBack(editing: Editing, left: Unsaved) {
  const { rows = [], share } = editing
  const { networkSuggestedComments, ...own } = left.share
  Object.assign(share, own, share.networkSuggestedComments && networkSuggestedComments && { networkSuggestedComments })
  editing.changedMoment = left.share.slot === false
  for (const { words, ...choice } of left.rows) {
    const row = rows.find(({ oid }) => oid === choice.oid)
    if (row) Object.assign(row, choice)
    if (row) Object.assign(row.share, words)
  }
}

/** Brings back what was left unsaved, and keeps what is written from now on. */
export function keepUnsaved(editing: Editing) {
  const { card, keptAs, share } = editing
  keepBarDown()
  const written = () => JSON.stringify([wordsOf(share), share.Link, share.Images, rowsOf(editing)])
  const atFirst = written()
  const left = session.read<Unsaved>(keptAs)
  const files = left?.files ?? newKey()
  if (left) bringBack(editing, left)

  /** Of what isn't being composed, only the words, the networks and edited pictures are the person's own. */
  function own() {
    const { Image, Images, socialNetworks } = share
    return takesMedia(card) ? share : { ...wordsOf(share), Image, Images, socialNetworks }
  }
  function keep() {
    if (editing.isSettled) return
    const isChanged = written() !== atFirst || editing.media.length
    if (isChanged) {
      session.write(keptAs, { share: own(), rows: rowsOf(editing), files } satisfies Unsaved)
      if (!isNewPost(editing)) noteBegun(editing)
    } else {
      session.remove(keptAs)
      forgetBegun(keptAs)
    }
  }
  watchDebounced(() => JSON.stringify([own(), rowsOf(editing), editing.media.length]), keep, { debounce: 300 })
  // Whoever reloads in the middle of a sentence finds all of it.
  useEventListener('pagehide', keep)

  let isComingBack = !!left
  watch(
    () => editing.media.map(({ file }) => file),
    () => isComingBack || void keepFiles(files, workingCopy(editing.media)),
  )
  async function bringFiles() {
    const media = await keptFiles<Medium[]>(files)
    if (media?.length) editing.media = media
    await nextTick()
    isComingBack = false
  }
  if (left) void bringFiles()
}
