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

/** The place of a text that waits for those before it: no message of the server can be it. */
export const NOT_YET = Number.MAX_SAFE_INTEGER

const storedAs = 'unsentMessages'
const held: Record<string, Unsent> = reactive(session.read<Record<string, Unsent>>(storedAs) ?? {})
const keyOf = (number: string) => `${user.settings.uuid} ${localDigits(number)}`

export const joinTexts = (...texts: string[]) => texts.filter(text => text.trim()).join('\n\n')

/** It waits in its conversation, also over a reload. Without a number it is that of a new message. */
export function unsentWith(number: string): Unsent {
  held[keyOf(number)] ??= { text: '', outbox: [] }
  return held[keyOf(number)]!
}

export const hasFailed = (number: string) => !!held[keyOf(number)]?.outbox.some(({ status }) => status === 'error')

/** What a reload finds. Nobody knows then what has become of a text that was on its way. */
function leftOf([key, { outbox, text }]: [string, Unsent]): [string, Unsent] {
  const waiting = outbox.filter(({ status }) => status !== 'sent')
  // There is no conversation yet in which a first text could stand.
  if (key === keyOf('')) return [key, { text: joinTexts(...waiting.map(({ message }) => message), text), outbox: [] }]
  return [key, { text, outbox: waiting.map(outgoing => ({ ...outgoing, status: 'error' })) }]
}
watch(held, () => session.write(storedAs, Object.fromEntries(Object.entries(held).map(leftOf))), { deep: true })

/** Takes away what has arrived among the messages. */
export function settle(unsent: Unsent, messages: SmsMessage[]) {
  if (!unsent.outbox.length) return
  for (const { incoming, message, timeStamp } of messages) {
    const fits = unsent.outbox.filter(one => !incoming && one.message === message && one.after < timeStamp)
    const arrived = fits.find(({ status }) => status !== 'error') ?? fits[0]
    if (arrived) unsent.outbox = unsent.outbox.filter(one => one !== arrived)
  }
}

/** Takes an article's text out of the new message, for whomever the person has chosen elsewhere. */
export function takeGiven(): string | undefined {
  const { given, text } = unsentWith('')
  if (!given || !text.includes(given)) return undefined
  Object.assign(unsentWith(''), { text: '', given: undefined })
  return text
}
