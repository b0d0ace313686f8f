import type { Ref } from 'vue'

/**
 * For a field that is emptied once its text is sent: that happens at the press, so that the user can type the next one
 * meanwhile. If `send` answers false, the text comes back, unless there is another one by then. Answers like `send`.
 */
export async function takeText(field: Ref<string>, send: (text: string) => Promise<boolean>): Promise<boolean> {
  const text = field.value
  field.value = ''
  let isSent = false
  try {
    isSent = await send(text)
  } finally {
    if (!isSent) field.value ||= text
  }
  return isSent
}
