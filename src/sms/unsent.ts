import { reactive, watch } from 'vue'
import { session } from '@/platform/storage'
import { user } from '@/session/UserData'
import { localDigits } from './numbers'
import type { SmsMessage } from './records'

/** A text that is on its way ("sending", "sent") or wasn't sent ("error"). */
export interface Outgoing extends SmsMessage {
  status: 'sending' | 'sent' | 'error'
  /** The time of the last message before it, on the server's clock. */
  after: number
}

/** What the user wrote to a contact and the server doesn't hold yet. */
export interface Unsent {
  text: string
  outbox: Outgoing[]
  /** The part of `text` that comes from a shared article. */
  given?: string
}

/** `after` of a text that waits for those before it: it can't be one of the server's messages yet. */
export const NOT_YET = Number.MAX_SAFE_INTEGER

const storedAs = 'unsentMessages'
const held: Record<string, Unsent> = reactive(session.read<Record<string, Unsent>>(storedAs) ?? {})
const keyOf = (number: string) => `${user.settings.uuid} ${localDigits(number)}`
watch(held, () => session.write(storedAs, Object.fromEntries(Object.entries(held).map(afterReload))), { deep: true })

/** After a reload, nobody knows whether a text that was on its way has arrived. */
function afterReload([key, { outbox, text }]: [string, Unsent]): [string, Unsent] {
  const waiting = outbox.filter(({ status }) => status !== 'sent')
  // A new message has no conversation in which its texts could stand.
  if (key === keyOf('')) return [key, { text: joinTexts(...waiting.map(({ message }) => message), text), outbox: [] }]
  return [key, { text, outbox: waiting.map(outgoing => ({ ...outgoing, status: 'error' })) }]
}

export const joinTexts = (...texts: string[]) => texts.filter(text => text.trim()).join('\n\n')

/** Without a number: what is unsent in the new message. */
export function unsentWith(number: string): Unsent {
  held[keyOf(number)] ??= { text: '', outbox: [] }
  return held[keyOf(number)]!
}

export const hasFailed = (number: string) => !!held[keyOf(number)]?.outbox.some(({ status }) => status === 'error')

/** Takes the texts that are among the server's new messages out of the outbox. */
export function dropArrived(unsent: Unsent, messages: SmsMessage[]) {
  if (!unsent.outbox.length) return
  for (const { incoming, message, timeStamp } of messages) {
    const same = unsent.outbox.filter(sent => !incoming && sent.message === message && sent.after < timeStamp)
    const arrived = same.find(({ status }) => status !== 'error') ?? same[0]
    if (arrived) unsent.outbox = unsent.outbox.filter(sent => sent !== arrived)
  }
}

/** Puts an article's text into the field, below what the user wrote there. */
export function addGiven(unsent: Unsent, given: string) {
  if (unsent.text.includes(given)) return
  const own = unsent.text === unsent.given ? '' : unsent.text
  Object.assign(unsent, { text: joinTexts(own, given), given })
}

/** Takes the new message's text out if it holds an article: the user chose a contact for it in the list. */
export function takeGiven(): string | undefined {
  const { given, text } = unsentWith('')
  if (!given || !text.includes(given)) return undefined
  Object.assign(unsentWith(''), { text: '', given: undefined })
  return text
}
