import { reactive, watch } from 'vue'
import { session } from '@/platform/storage'
import { user } from '@/session/UserData'
import { localDigits } from './numbers'
import type { SmsMessage } from './records'

/** A text that is on its way ("sending", "sent") or hasn't gone out ("error"). */
export interface Outgoing extends SmsMessage {
  status: 'sending' | 'sent' | 'error'
  /** The last message before it, on the clock of the server. */
  after: number
}

/** What somebody has written and the server doesn't hold yet. */
export interface Unsent {
  text: string
  outbox: Outgoing[]
  /** The text that the application has put there. */
  given?: string
}

const storedAs = 'unsentTexts'
const left = session.read<Record<string, string>>(storedAs) ?? {}
const held: Record<string, Unsent> = reactive({})

export const joinTexts = (...texts: string[]) => texts.filter(text => text.trim()).join('\n\n')

/** It waits in its conversation, also over a reload. Without a number it is that of a new message. */
export function unsentWith(number: string): Unsent {
  const key = `${user.settings.uuid} ${localDigits(number)}`
  held[key] ??= { text: left[key] ?? '', outbox: [] }
  return held[key]
}

function keep() {
  for (const [key, { outbox, text }] of Object.entries(held)) {
    const unsent = outbox.filter(({ status }) => status !== 'sent').map(({ message }) => message)
    left[key] = joinTexts(...unsent, text)
    if (!left[key]) delete left[key]
  }
  session.write(storedAs, left)
}
watch(held, keep, { deep: true })

/** Takes away what has arrived among the messages. */
export function settle(unsent: Unsent, messages: SmsMessage[]) {
  const hasArrived = ({ after, message }: Outgoing) =>
    messages.some(one => !one.incoming && one.message === message && one.timeStamp > after)
  if (unsent.outbox.length) unsent.outbox = unsent.outbox.filter(outgoing => !hasArrived(outgoing))
}
