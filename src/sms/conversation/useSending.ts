import { computed, type ShallowRef } from 'vue'
import { asAct } from '@/session/acts'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import type { PopupText } from '@/session/popups'
import { acknowledge, hasAcknowledged } from '../acknowledge'
import { asksConsent, isBlocked, isNew, joinTexts, type Conversation, type Outgoing } from '../conversations'
import { titleOf } from '../numbers'
import { lookUp, type Recipient } from '../recipient/useRecipient'
import type { SmsMessage } from '../records'
import { contactWith, getContacts, noteOptOut, optIn, sendMessage, wantsNoTexts } from '../smsServices'
import { fetchMessages } from './history'
import { numberProblem, tellRefusal, textProblem, violationsIn } from './refusals'

/** How soon, in ms, a second press follows that finds the field empty. */
const SECOND_PRESS = 1000

/** What the user sends from the open conversation. Each text belongs to the conversation in which it was sent. */
export function useSending(opened: ShallowRef<Conversation>, recipient: Recipient) {
  const sending = computed(() => opened.value.outbox.some(isSending))
  let lastSent = 0

  async function addMessage(message: string) {
    const isSecondPress = !message.trim() && (sending.value || Date.now() - lastSent < SECOND_PRESS)
    if (isSecondPress) return
    const problem = numberProblem(recipient.number) ?? textProblem(message)
    if (problem) return showAlert(problem.body, undefined, problem.title)
    if (!hasAcknowledged() && !(await acknowledge())) return

    lastSent = Date.now()
    const isWritten = opened.value.text === message
    if (isWritten) opened.value.text = ''
    opened.value.article = undefined
    recipient.confirm()
    await send(opened.value, isWritten ? message.trimEnd() : message)
  }

  /** Sends a text again that wasn't delivered, unless it has arrived late. */
  const retry = (message: SmsMessage) => sendAgain(opened.value, message)

  return { sending, addMessage, retry, edit: (message: SmsMessage) => edit(opened.value, message) }
}

const isSending = ({ status }: Outgoing) => status === 'sending'
const isQuestion = ({ message }: Outgoing) => message === optIn.value?.message

export function drop(conversation: Conversation, message: SmsMessage) {
  conversation.outbox = conversation.outbox.filter(other => other !== message)
}

/** Puts a text that wasn't delivered back into the field. */
function edit(conversation: Conversation, message: SmsMessage) {
  drop(conversation, message)
  conversation.text = joinTexts(message.message, conversation.text)
}

function sendAgain(conversation: Conversation, message: SmsMessage) {
  drop(conversation, message)
  return send(conversation, message.message, (message as Outgoing).earlier)
}

/** Shows a text at once, and sends it after those before it. `earlier`: see `Outgoing`. */
async function send(conversation: Conversation, message: string, earlier?: string[]) {
  const { number } = conversation.contact
  const blank = { uid: 'self', name: '', incoming: false }
  conversation.outbox.push({ ...blank, number, message, timeStamp: Date.now(), status: 'sending', earlier })
  const outgoing = conversation.outbox.at(-1)!
  const goOn = await asAct(
    conversation.inTurn(() => deliver(conversation, outgoing)),
    'text',
  )
  await goOn?.()
}

/** Answers what is left to do while the next text goes out: look at the result, or tell the user what is wrong. */
async function deliver(conversation: Conversation, outgoing: Outgoing): Promise<(() => unknown) | undefined> {
  // Those before it may have taken it back.
  if (!conversation.outbox.includes(outgoing) || !isSending(outgoing)) return undefined
  const result = await attempt(conversation, outgoing)
  if (result === 'arrived') {
    outgoing.status = 'sent'
    return () => lookAtResult(conversation)
  }
  // The next look at the messages tells.
  if (outgoing.isUnsure) return undefined

  // Nothing follows a first text that didn't go out, and nothing goes to a contact who wants no texts.
  const stopped = isNew(conversation) || isBlocked(conversation) ? conversation.outbox.filter(isSending) : [outgoing]
  const why = typeof result === 'object' ? result.why : undefined
  for (const text of stopped) {
    text.status = 'error'
    text.isRefused = isBlocked(conversation) || (!!why && text === outgoing)
  }
  for (const question of stopped.filter(isQuestion)) drop(conversation, question)
  // It is back in the field, unless the user has written something else by now: then it stays above, and can be edited.
  const [refused, another] = stopped.filter(text => why && !isQuestion(text))
  if (refused && !another && !conversation.text.trim()) edit(conversation, refused)
  if (why) return () => tellRefusal(conversation.contact, why)
  return result === 'refused' ? () => offerRetry(conversation, outgoing) : undefined
}

type Result = 'arrived' | 'failed' | 'refused' | { why: PopupText }

/** Answers what came of it, or else why the text can't go out as it is. */
async function attempt(conversation: Conversation, outgoing: Outgoing): Promise<Result> {
  const { contact } = conversation
  const { message, number, timeStamp } = outgoing
  const isFirst = isNew(conversation)
  // The answer to an earlier attempt may have got lost: a first text that the server has already isn't sent again.
  if (isFirst) outgoing.earlier = []
  const [isUpToDate, isKnown] = await Promise.all([
    fetchMessages(conversation, { inPassing: true }),
    !isFirst || lookUp(contact),
  ])
  if (!conversation.outbox.includes(outgoing)) return 'arrived'
  if (!isUpToDate || !isKnown) return 'failed'
  const same = conversation.held.filter(text => !text.incoming && text.message === message)
  outgoing.earlier = same.map(({ smsuid }) => smsuid!)

  // The contact may have opted out since the last look, or still has to be asked.
  if (isBlocked(conversation)) return { why: langDoc.sms.optout_cmd }
  if (asksConsent(conversation) && !isQuestion(outgoing)) return { why: langDoc.sms.first_optin_msg }

  const { name, source } = contact
  const text = { uid: 'self', message, timeStamp, number, name, source, incoming: false }
  const refusal = await sendMessage(text, async () => {
    outgoing.isUnsure = true
    return (await fetchMessages(conversation)) && !conversation.outbox.includes(outgoing)
  })
  if (refusal === 'lost') return 'failed'
  if (!refusal) return 'arrived'
  if (refusal.complianceError) return { why: langDoc.sms.compError }
  if (refusal.compliance) return { why: violationsIn(refusal) }
  if (!(await wantsNoTexts(number))) return 'refused'
  if (isQuestion(outgoing)) noteOptOut(number)
  return { why: langDoc.sms.optout_cmd }
}

/** Reads the messages only if no answer is unread: the user may be looking at another conversation. */
async function lookAtResult(conversation: Conversation) {
  const isListed = await getContacts({ quiet: true })
  if (isListed && !contactWith(conversation.contact.number)?.newMsgs) await fetchMessages(conversation)
}

async function offerRetry(conversation: Conversation, outgoing: Outgoing) {
  const { textDidNotGoThroughBody, textDidNotGoThroughCancelButton, textDidNotGoThroughTryAgainButton } = langDoc.sms
  const buttons = noOrYes(textDidNotGoThroughCancelButton, textDidNotGoThroughTryAgainButton)
  if (await confirmAlert(titleOf(conversation.contact), textDidNotGoThroughBody, buttons))
    await sendAgain(conversation, outgoing)
}
