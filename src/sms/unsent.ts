import { effectScope, reactive, watch } from 'vue'
import { unsavedPlace } from '@/session/unsaved'
import { accountKey } from '@/session/UserData'
import { localDigits } from './numbers'
import type { SmsContact, SmsMessage } from './records'
import { timeOf } from './smsServices'

/** A text that is on its way ("sending", "sent") or wasn't sent ("error"). */
export interface Outgoing extends SmsMessage {
  status: 'sending' | 'sent' | 'error'
  /**
   * The ids of the texts with the same words that the server had before. Missing while it waits for those before it: it
   * can't be one of the server's messages yet.
   */
  earlier?: string[]
  /** Its answer got lost: the next look at the server's messages tells whether it was sent. */
  isUnsure?: boolean
}

/** What the user wrote to a contact and the server doesn't hold yet. */
export interface Unsent {
  text: string
  outbox: Outgoing[]
  /** The part of `text` that comes from a shared article. */
  given?: string
  /** The recipient of a new message: what is typed in the field, and the contact, if there is one yet. */
  recipient?: { to: string; contact: SmsContact }
  /** The last text of the conversation, if it couldn't be delivered. */
  undelivered?: string
}

/** By the digits of the contact's number; '' is the new message. */
type UnsentTexts = Record<string, Unsent>

const accounts = new Map<string, UnsentTexts>()

function unsentTexts(): UnsentTexts {
  const account = accountKey()
  if (!accounts.has(account)) {
    const place = unsavedPlace<UnsentTexts>('texts')
    const texts = reactive(place.read() ?? {})
    accounts.set(account, texts)
    const keep = () => place.write(Object.fromEntries(Object.entries(texts).map(afterReload)))
    // Texts still go out when the page that sent them is left.
    effectScope(true).run(() => watch(texts, keep))
  }
  return accounts.get(account)!
}

/** Nobody waits any more for the answers to texts that were on their way when the page was reloaded. */
function afterReload([key, { outbox, ...written }]: [string, Unsent]): [string, Unsent] {
  const waiting = outbox.filter(({ status }) => status !== 'sent')
  const mayHaveArrived = ({ earlier, status }: Outgoing) => status === 'sending' && !!earlier
  const left = waiting.map((text): Outgoing =>
    mayHaveArrived(text) ? { ...text, isUnsure: true } : { ...text, status: 'error' },
  )
  return [key, { ...written, outbox: left }]
}

export const joinTexts = (...texts: string[]) => texts.filter(text => text.trim()).join('\n\n')

/** Without a number: what is unsent in the new message. */
export function unsentWith(number: string): Unsent {
  const texts = unsentTexts()
  const key = localDigits(number)
  texts[key] ??= { text: '', outbox: [] }
  return texts[key]
}

/** What the user wrote to a contact last, if it has not reached them and nothing newer is there. */
export function findWaiting(contact: SmsContact): { text: string; isFailed: boolean } | undefined {
  const { outbox = [], text = '', undelivered } = unsentTexts()[localDigits(contact.number)] ?? {}
  const failed = outbox.filter(({ status, timeStamp }) => status === 'error' && timeStamp > timeOf(contact)).at(-1)
  if (failed) return { text: failed.message, isFailed: true }
  if (text.trim() && contact.newMsgs <= 0) return { text, isFailed: false }
  return undelivered && undelivered === contact.lastMsg ? { text: undelivered, isFailed: true } : undefined
}

/** Takes the texts that are among the server's new messages out of the outbox. */
export function dropArrived(unsent: Unsent, messages: SmsMessage[]) {
  if (!unsent.outbox.length) return
  for (const { incoming, message, smsuid } of messages) {
    const isNewTo = ({ earlier }: Outgoing) => !!earlier && !earlier.includes(smsuid!)
    const same = unsent.outbox.filter(sent => !incoming && sent.message === message && isNewTo(sent))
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
