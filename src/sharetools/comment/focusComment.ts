import { nextTick } from 'vue'

export const COMMENT_ID = 'txtarea_Comments'

export async function focusComment() {
  await nextTick()
  document.getElementById(COMMENT_ID)?.focus()
}
