import { markRaw } from 'vue'
import type { RequestOptions } from '@/session/http'
import { conversations, openConversation, type Conversation, type Outgoing } from '../conversations'
import { mayBeSame } from '../numbers'
import { leavesOptedOut, type SmsMessage } from '../records'
import { contacts, contactWith, deleteMessage, getMessages, noteOptOut, timeOf } from '../smsServices'

/**
 * Messages of this last time, in ms, are asked for again. The server may learn late that a text wasn't delivered, and a
 * text has the time of the device that sent it, whose clock may be wrong.
 */
const UNCERTAIN = 24 * 60 * 60_000

/** Ids of messages that the user has deleted: an answer from before may still bring them. */
const deleted = new Set<string | undefined>()

/** Takes over what has arrived, and answers the new messages. Those of the `expected` that are missing were deleted. */
function add(conversation: Conversation, arrived: SmsMessage[], expected: SmsMessage[]): SmsMessage[] {
  const latest = new Map(arrived.map(message => [message.smsuid, message]))
  const { held } = conversation
  const left = held.filter(message => latest.has(message.smsuid) || !expected.includes(message))
  const updated = left.map(message => {
    const now = latest.get(message.smsuid)
    latest.delete(message.smsuid)
    return now && now.status !== message.status ? now : message
  })
  const fresh = [...latest.values()].filter(({ docId }) => !deleted.has(docId))
  const all = [...updated, ...fresh]
  // Usually nothing is new, and nothing has to be drawn.
  if (all.length !== held.length || all.some((message, index) => message !== held[index]))
    conversation.held = markRaw(all)
  dropArrived(conversation, fresh)
  const last = conversation.held.filter(({ sysMessageType }) => !sysMessageType).at(-1)
  conversation.undelivered = last?.status === 'error' ? last.message : undefined
  return fresh
}

/** Takes the texts that are among the server's new messages out of the outbox. */
function dropArrived(conversation: Conversation, messages: SmsMessage[]) {
  for (const { incoming, message, smsuid } of messages) {
    const isNewTo = ({ earlier }: Outgoing) => !!earlier && !earlier.includes(smsuid!)
    const same = conversation.outbox.filter(sent => !incoming && sent.message === message && isNewTo(sent))
    const arrived = same.find(({ status }) => status !== 'error') ?? same[0]
    if (arrived) conversation.outbox = conversation.outbox.filter(sent => sent !== arrived)
  }
}

async function addSince(conversation: Conversation, since: number | undefined, options: RequestOptions) {
  const { contact, held, outbox } = conversation
  const unsure = outbox.filter(({ isUnsure }) => isUnsure)
  const answer = await getMessages(contact, since, options)
  if (!answer) return false
  conversation.readAt = Date.now()
  // The server knows the country of a number that was written without it.
  const kept = answer.at(-1)?.number
  if (kept && mayBeSame(kept, contact.number)) contact.number = kept
  // Whether the contact may be texted, the list may have said already. Otherwise the messages tell it.
  const listed = held.length ? undefined : contactWith(contact.number)?.optedOut
  const fresh = add(conversation, answer, since === undefined ? held : [])
  // The others are gone from the outbox: they have arrived.
  for (const outgoing of unsure) Object.assign(outgoing, { status: 'error', isUnsure: false })
  for (const { sysMessageType } of fresh) {
    if (!sysMessageType) continue
    noteOptOut(contact.number, sysMessageType === 'optout_cmd')
    contact.optedOut = listed ?? leavesOptedOut[sysMessageType]
  }
  return true
}

/** Loads all messages. Answers whether they came, like `fetchMessages`, which asks for the new ones. */
export const loadMessages = (conversation: Conversation) => addSince(conversation, undefined, { inPassing: true })

export function fetchMessages(conversation: Conversation, options: RequestOptions = { quiet: true }) {
  const last = conversation.held.at(-1)
  return addSince(conversation, last && last.timeStamp - UNCERTAIN, options)
}

/** When, in ms, the provider knows whether it could deliver a text. */
const SETTLED = 30_000

/** In this last time, in ms, the user may have sent texts in another window too. */
const RECENT = 60 * 60_000

/** Reads the messages where it isn't known yet what became of a text, unless an answer there would then count as read. */
export function lookForUndelivered() {
  const recent = contacts.value?.filter(contact => timeOf(contact) > Date.now() - RECENT)
  recent?.forEach(({ number }) => openConversation(number))
  const open = conversations().filter(({ contact, outbox, readAt }) => {
    const listed = contactWith(contact.number)
    const mayChange = !!listed && readAt < timeOf(listed) + SETTLED
    return !listed?.newMsgs && (mayChange || outbox.some(({ isUnsure }) => isUnsure))
  })
  return Promise.all(open.map(conversation => fetchMessages(conversation)))
}

/** The message goes at once, and comes back when the server refuses. */
export async function removeMessage(conversation: Conversation, message: SmsMessage) {
  deleted.add(message.docId)
  conversation.held = markRaw(conversation.held.filter(other => other !== message))
  if (await deleteMessage(conversation.contact, message)) return
  deleted.delete(message.docId)
  conversation.held = markRaw([...conversation.held, message].sort((a, b) => a.timeStamp - b.timeStamp))
}

/** A text that wasn't sent stands where it was written, those on their way stand last. */
export function messagesOf({ held, outbox }: Conversation): SmsMessage[] {
  const shown = [...held]
  for (const text of outbox) {
    const isBefore = ({ timeStamp }: SmsMessage) => timeStamp <= text.timeStamp
    shown.splice(text.status === 'error' ? shown.filter(isBefore).length : shown.length, 0, text)
  }
  return shown
}
