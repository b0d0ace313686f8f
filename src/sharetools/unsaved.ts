import { watchDebounced } from '@vueuse/core'
import type { CardItem } from '@/articles/types/CardItem'
import { session } from '@/platform/storage'
import { getUUID, user } from '@/session/UserData'
import type { Editing } from './editing'

/** What somebody has written in the share tools outlives a reload of the page. */
const keyOf = ({ auid, artid, Link }: CardItem) =>
  `unsaved share ${getUUID()} ${user.oid ?? ''} ${artid ?? Link ?? auid}`

export const forgetUnsaved = (card: CardItem) => session.remove(keyOf(card))

/** Brings back what was left unsaved, and keeps what is written from now on. */
export function keepUnsaved(editing: Editing) {
  const { card, share } = editing
  const left = session.get(keyOf(card))
  if (left) share.comment = left
  watchDebounced(
    () => share.comment,
    comment => (comment && comment !== card.comment ? session.set(keyOf(card), comment) : forgetUnsaved(card)),
    { debounce: 300 },
  )
}
