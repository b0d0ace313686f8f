import { nextTick } from 'vue'
import type { AccountRow } from '../editing'

/** The id of the comment's field; an account can have its own comment. */
export const commentId = (row?: AccountRow) => `txtarea_Comments${row?.hasOwnComment ? (row.oid ?? 'Own') : ''}`

export async function focusComment(row?: AccountRow) {
  await nextTick()
  document.getElementById(commentId(row))?.focus()
}
