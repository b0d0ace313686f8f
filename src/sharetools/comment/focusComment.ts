import { nextTick } from 'vue'

export const COMMENT_ID = 'txtarea_Comments'

/** Leads to the comment, in which something has changed or is missing. */
export async function focusComment() {
  await nextTick()
  document.getElementById(COMMENT_ID)?.focus()
}
