import { effectScope, markRaw, reactive, watch } from 'vue'
import { inTurn } from '@/platform/inTurn'
import { langDoc } from '@/session/LangService'
import { unsavedPlace } from '@/session/unsaved'
import { accountKey } from '@/session/UserData'
import { findNumber, titleOf } from './numbers'
import type { SmsContact, SmsMessage } from './records'
import { contactWith, getContact, hasOptedOut, optIn, timeOf } from './smsServices'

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

/** What a conversation, or a new message, has beside the server's messages. */
interface Written {
  /** Names a new message until it has a recipient. */
  id: string
  /** The recipient. The number is empty until the user has chosen one. */
  contact: SmsContact
  /** What is typed in the recipient's field until then. */
  to: string
  text: string
  /** The text with a shared article as it was put there, and the text before. */
  article?: { text: string; before: string }
  outbox: Outgoing[]
  /** The last text, if it couldn't be delivered. */
  undelivered?: string
}

/** All that is written in a conversation stays with it, whatever the user opens next. */
export interface Conversation extends Written {
  /** The messages that the server holds, the oldest first. */
  held: SmsMessage[]
  readAt: number
  /** Its texts go out one after the other. */
  inTurn: <T>(send: () => Promise<T>) => Promise<T>
}

/** The `contactUID` that begins a new message. */
export const NEW_MESSAGE = 'nmsg'

let begun = Date.now()
const begin = (written: Partial<Written>): Conversation => ({
  id: `${NEW_MESSAGE}-${++begun}`,
  contact: getContact(''),
  to: '',
  text: '',
  outbox: [],
  ...written,
  held: markRaw([]),
  readAt: 0,
  inTurn: inTurn(<T>(send: () => Promise<T>) => send()),
})

const accounts = new Map<string, Conversation[]>()

/** Those of the current account. */
export function conversations(): Conversation[] {
  const account = accountKey()
  if (!accounts.has(account)) {
    const place = unsavedPlace<Written[]>('texts')
    // An earlier version kept them by the end of the number, which isn't enough to send to: they become new messages.
    const kept = Object.values(place.read() ?? []).map(written => (written.contact ? written : { text: written.text }))
    const all = reactive(kept.map(begin))
    accounts.set(account, all)
    const keep = () => {
      const unfinished = all.filter(isUnfinished).map(afterReload)
      place.write(unfinished.length ? unfinished : undefined)
    }
    // Texts still go out when the page that sent them is left.
    effectScope(true).run(() => watch(all, keep))
  }
  return accounts.get(account)!
}

const isUnfinished = ({ outbox, text, undelivered }: Written) => !!text.trim() || outbox.length > 0 || !!undelivered

/** Nobody waits any more for the answers to texts that were on their way when the page was reloaded. */
function afterReload({ id, contact, to, text, article, outbox, undelivered }: Conversation): Written {
  const mayHaveArrived = ({ earlier, status }: Outgoing) => status === 'sending' && !!earlier
  const left = outbox
    .filter(({ status }) => status !== 'sent')
    .map((text): Outgoing => (mayHaveArrived(text) ? { ...text, isUnsure: true } : { ...text, status: 'error' }))
  return { id, contact, to, text, article, outbox: left, undelivered }
}

/** For the field. What the user writes next begins below a link at the end. */
export const joinTexts = (...texts: string[]) =>
  texts
    .map(text => text.trimEnd())
    .filter(Boolean)
    .join('\n\n')
    .replace(/\/\S*$/, '$&\n')

function find(uid: string): Conversation | undefined {
  const all = conversations()
  const withNumbers = all.filter(({ contact }) => contact.number)
  return all.find(({ id }) => id === uid) ?? findNumber(withNumbers, uid, ({ contact }) => contact.number)
}

/** `uid` is a number, or names a new message; with `NEW_MESSAGE`, one begins. */
export function openConversation(uid: string, article = ''): Conversation {
  const known = find(uid)
  if (known) return known
  const text = joinTexts(article)
  conversations().push(begin({ text, article: { text, before: '' } }))
  const message = conversations().at(-1)!
  return uid.startsWith(NEW_MESSAGE) ? message : addressTo(message, getContact(uid))
}

/** When the user leaves it, a shared article goes that they have neither sent nor changed. */
export function leaveConversation(conversation: Conversation) {
  if (conversation.text === conversation.article?.text) conversation.text = conversation.article.before
  conversation.article = undefined
}

/** Drops what the user wrote there, also what hasn't gone out yet. */
export function removeConversation(uid: string) {
  const all = conversations()
  const removed = find(uid)
  if (!removed) return
  removed.outbox = []
  all.splice(all.indexOf(removed), 1)
}

/** Gives a new message its recipient. What the user wrote to them before stands above it. Answers their conversation. */
export function addressTo(message: Conversation, contact: SmsContact): Conversation {
  const other = find(contact.number)
  if (!other || other === message) return Object.assign(message, { contact: { ...contact } })
  const text = joinTexts(other.text, message.text)
  const article = message.text === message.article?.text ? { text, before: other.text } : undefined
  removeConversation(message.id)
  return Object.assign(other, { text, article })
}

/** The server has no messages with this contact yet. */
export const isNew = ({ contact, held, outbox }: Conversation) =>
  !held.length && !outbox.some(({ status }) => status === 'sent') && !contactWith(contact.number)

/** Those who were never asked whether they want texts may be asked in a new message. */
export const isBlocked = (conversation: Conversation) =>
  hasOptedOut(conversation.contact.number) || (!!conversation.contact.optedOut && !isNew(conversation))

/** The first text has to be the question whether they want to be texted. */
export const asksConsent = (conversation: Conversation) =>
  isNew(conversation) &&
  !isBlocked(conversation) &&
  !contactWith(conversation.to) &&
  (conversation.contact.optedOut ?? optIn.value?.smsOptDefault === 'OUT')

/** What the user wrote to a contact last, if it has not reached them and nothing newer is there. */
export function findWaiting(contact: SmsContact): { text: string; isFailed: boolean } | undefined {
  const { outbox = [], text = '', undelivered } = find(contact.number) ?? {}
  const failed = outbox.filter(({ status, timeStamp }) => status === 'error' && timeStamp > timeOf(contact)).at(-1)
  if (failed) return { text: failed.message, isFailed: true }
  if (text.trim() && contact.newMsgs <= 0) return { text, isFailed: false }
  return undelivered && undelivered === contact.lastMsg ? { text: undelivered, isFailed: true } : undefined
}

/** What stands above the server's conversations: the `opened` new message and those that wait, the latest first. */
export const newMessages = (opened = ''): SmsContact[] =>
  conversations()
    .filter(({ contact }) => !contactWith(contact.number))
    .filter(({ contact, id, outbox, text }) => text.trim() || outbox.length || opened === (contact.number || id))
    .map(({ contact, id, outbox, to }) => ({
      ...contact,
      number: contact.number || id,
      name: titleOf(contact) || to || langDoc.sms.newMessage,
      lastMsg: outbox.at(-1)?.message,
    }))
    .reverse()
