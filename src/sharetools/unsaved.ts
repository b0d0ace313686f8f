import { watchDebounced } from '@vueuse/core'
import { nextTick, watch } from 'vue'
import type { CardItem } from '@/articles/types/CardItem'
import { takesMedia, type Medium } from '@/compose/media/Medium'
import { forgetFiles, keepFiles, keptFiles, newKey } from '@/platform/keptFiles'
import { session } from '@/platform/storage'
import { workingCopy } from '@/session/workingCopy'
import type { Editing } from './editing'

/** What somebody has written and attached in the share tools outlives a reload, and the way to another page. */
interface Unsaved {
  share: Partial<CardItem>
  /** The key of its files. */
  files: number
}

export const isUnsaved = ({ keptAs }: Editing) => !!session.get(keptAs)

export function forgetUnsaved(editing: Editing) {
  const left = session.read<Unsaved>(editing.keptAs)
  if (left) void forgetFiles(left.files)
  session.remove(editing.keptAs)
  editing.isSettled = true
}

/** Brings back what was left unsaved, and keeps what is written from now on. */
export function keepUnsaved(editing: Editing) {
  const { card, keptAs, share } = editing
  const left = session.read<Unsaved>(keptAs)
  const files = left?.files ?? newKey()
  if (left) {
    Object.assign(share, left.share)
    editing.changedMoment = left.share.slot === false
  }

  /** Of an article, only the words are the person's own. */
  const own = () => (takesMedia(card) ? share : { comment: share.comment })
  function keep() {
    if (editing.isSettled) return
    const { comment, Link } = share
    const isChanged = (comment && comment !== card.comment) || Link !== card.Link || editing.media.length
    if (isChanged) session.write(keptAs, { share: own(), files } satisfies Unsaved)
    else session.remove(keptAs)
  }
  watchDebounced(() => JSON.stringify([own(), editing.media.length]), keep, { debounce: 300 })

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
