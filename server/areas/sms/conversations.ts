/*
 * Plays the text message service. It keeps an account's conversations under their normalised
 * numbers, starting from the samples, and serves the calls that list, read, send, rename and
 * delete. Sending checks a text, stores it and may store an answer whose time lies a few seconds
 * ahead; reads go through `arrivedMessages`, which hides that answer until then. Whether a contact
 * is opted out follows from `changes`, not from the messages. Message arrays may be shared with
 * the samples, so they are replaced and not changed in place.
 */
import { randomUUID } from 'node:crypto'
import { fullNumber, homeOf, mayBeSame, plainNumber } from '@/sms/numbers'
import {
  leavesOptedOut,
  MOST_CHARACTERS,
  type SmsContact,
  type SmsMessage,
  type SmsOptIn,
  type SysMessageType,
} from '@/sms/records'
import { needs } from '../../guard'
import * as is from '../../is'
import { bodyOf } from '../../request'
import { crmPeople, sampleConversations } from '../../sample/conversations'
import { MINUTE } from '../../sample/dates'
import { frenchTexts } from '../../sample/frenchTexts'
import { languageOf } from '../../sample/person'
import { shared } from '../../sample/shared'
import { accountOf, area, perAccount, settingsOf, type Call } from '../../world'
import { examine } from '../shares/compliance'
import { markTexted } from '../shares/store'

/** Text messages between users and their clients. */
export const conversations = area()

interface Conversation {
  contact: Pick<SmsContact, 'name' | 'number' | 'source'>
  /**
   * Sorted by time. A text of the user's has the time of their device; an answer that is still to come has a time in the
   * future. A deleted conversation has none. The sample messages belong to all worlds.
   */
  messages: readonly Readonly<SmsMessage>[]
  /** Every opt-out and opt-in. They stay valid when the messages are deleted. */
  changes: { since: number; type: SysMessageType }[]
  /**
   * Milliseconds. Incoming messages with a later time count as new.
   */
  readAt: number
}

/** Numbers without a country are read as American ones. */
const home = homeOf('America/New_York', 'en-US')

/** The same number has the same form, however it was typed. */
export const keptNumber = (written: string) => fullNumber(written, home) ?? plainNumber(written)

/** Until then, an undelivered message counts as sent. */
const FAILURE_KNOWN_AFTER = 3000

/**
 * Name and source are copied into the message, so renaming the contact later leaves older messages
 * as they were.
 */
const newMessage = (
  { contact: { name, number, source } }: Conversation,
  incoming: boolean,
  message: string,
  timeStamp: number,
): SmsMessage => {
  const ids = { smsuid: randomUUID(), docId: randomUUID() }
  return { uid: incoming ? number : 'self', message, timeStamp, number, name, source, incoming, ...ids }
}

const wordsIn = (lang: string, words: string) => (lang === 'fr' && frenchTexts[words]) || words

/**
 * Built per language. A sample conversation needs at least one line if it is opted out, and at
 * least `unread` lines if that is set, because both look up a message from the end.
 */
const sampleMessages = shared(lang => {
  const now = Date.now()
  return sampleConversations.map(({ lines, optedOut, unread = 0, ...contact }) => {
    const conversation: Conversation = { contact, messages: [], changes: [], readAt: now }
    const messages = lines
      .map(([minutes, way, words]) =>
        newMessage(conversation, way === 'in', wordsIn(lang, words), now - minutes * MINUTE),
      )
      .sort((a, b) => a.timeStamp - b.timeStamp)
    // Needs the sorted list: the opt-out belongs to the newest message.
    if (optedOut) noteOptChange(conversation, messages.at(-1)!, 'optout_cmd')
    // With `unread` = 2, this is 1 ms before the second newest message, so the newest two count as
    // new if they are incoming.
    if (unread) conversation.readAt = messages.at(-unread)!.timeStamp - 1
    return { ...conversation, messages }
  })
})

/**
 * Contacts and changes are copied because renaming and opting out alter them in place. Without the
 * copies, one account's edits would show up in the samples of others.
 */
const allConversations = perAccount(account => {
  const own = sampleMessages(languageOf(account)).map(({ changes, contact, ...sample }): Conversation => ({
    ...sample,
    contact: { ...contact },
    changes: [...changes],
  }))
  // The key is the sample's number as written, so it must already have the form that `keptNumber`
  // gives. Otherwise `conversationWith` would miss it.
  return new Map(own.map(conversation => [conversation.contact.number, conversation]))
})

export const conversationWith = (c: Call, number: string) => allConversations(c).get(keptNumber(number))

/**
 * What the user can see by now. A lost text sent at 10,000 reads as sent until 13,000 and as an
 * error from then on; the stored message keeps its real status, since only a copy is altered.
 */
const arrivedMessages = ({ messages }: Conversation) => {
  const now = Date.now()
  const isLate = ({ status, timeStamp }: SmsMessage) => status === 'error' && now < timeStamp + FAILURE_KNOWN_AFTER
  return messages
    .filter(({ incoming, timeStamp }) => !incoming || timeStamp <= now)
    .map(message => (isLate(message) ? { ...message, status: 'sent' } : message))
}

/** Marks a message as an opt-in or opt-out. */
function noteOptChange({ changes }: Conversation, message: SmsMessage, sysMessageType: SysMessageType) {
  message.sysMessageType = sysMessageType
  // An incoming STOP or YES takes effect when it arrives, which may be seconds ahead. For the
  // user's own texts the server's clock counts, as their time comes from the device.
  changes.push({ since: message.incoming ? message.timeStamp : Date.now(), type: sysMessageType })
}

/**
 * Changes that are still to come are passed over, so a STOP on its way does not block texts yet.
 * The order is that of noting, not of `since`.
 */
const lastChange = ({ changes }: Conversation) => changes.filter(({ since }) => since <= Date.now()).at(-1)?.type
const isOptedOut = (conversation: Conversation) => {
  const type = lastChange(conversation)
  return !!type && leavesOptedOut[type]
}

/** Includes contacts whose conversation was deleted. */
export const contactsOf = (c: Call): SmsContact[] =>
  [...allConversations(c).values()].map(conversation => {
    const { contact, readAt } = conversation
    const there = arrivedMessages(conversation)
    // The automatic notice about STOP is left out, so the preview shows the text before it. After
    // a deletion nothing is left, and the preview is empty with `readAt` as its time.
    const last = there.filter(({ sysMessageType }) => sysMessageType !== 'optout_msg').at(-1)
    const isNew = (message: SmsMessage) => message.incoming && message.timeStamp > readAt
    return {
      ...contact,
      optedOut: isOptedOut(conversation),
      newMsgs: there.filter(isNew).length,
      lastMsg: last?.message ?? '',
      lastMsgTime: new Date(last?.timeStamp ?? readAt).toISOString(),
    }
  })

// Registered before the handlers below, so that it runs ahead of them.
conversations.use(
  '/:call{getSMSConversations|getMessages|sendMessage}',
  needs(c => settingsOf(c).entTools?.smsEnabled),
)

conversations.get('/getSMSConversations', c => {
  const hasMessages = ({ number }: SmsContact) => !!conversationWith(c, number)?.messages.length
  // Whether they may be texted is in the messages, and in what a search finds.
  return c.json(
    contactsOf(c)
      .filter(hasMessages)
      .map(({ optedOut, ...contact }) => contact),
  )
})

conversations.post('/getMessages', async c => {
  const { contactId, since = 0 } = await bodyOf(c, { contactId: is.text, since: is.optional(is.number) })
  const conversation = conversationWith(c, contactId)
  if (!conversation) return c.json([])
  // Everything that has arrived is now read. An answer still on its way has a later time, so it
  // will count as new when it comes.
  conversation.readAt = Date.now()
  return c.json(arrivedMessages(conversation).filter(({ timeStamp }) => timeStamp > since))
})

/** The clients of `listview` have to opt in first. */
const optIn = (c: Call): SmsOptIn => ({
  message:
    languageOf(accountOf(c)) === 'fr'
      ? `${settingsOf(c).profile!.firstName} (Northlight Advisory) : puis-je vous écrire ici ? Répondez OUI pour accepter.`
      : `${settingsOf(c).profile!.firstName} (Northlight Advisory): may I text you here? Reply YES to agree.`,
  smsOptDefault: accountOf(c).name === 'listview' ? 'OUT' : 'IN',
})

conversations.post('/getCustomSmsMsg', c => c.json(optIn(c)))

conversations.post('/confirmedOptOutMsgOn', c => {
  const { entTools } = settingsOf(c)
  if (entTools) entTools.confirmedOptOutMsgOn = new Date().toISOString()
  return c.json({})
})

/**
 * Milliseconds. The answer is stored at once with a time this far ahead.
 */
const ANSWER_AFTER = 4000
/** No real number is shorter. */
const SHORTEST = '+12345678'.length

/** Test words in a message, and the answers that they cause. */
const refusals: [words: string, answer: object][] = [
  ['test:unreviewed', { complianceError: true }],
  ['test:refused', { error: 'provider' }],
]

/** An empty answer means that the text was sent. */
conversations.post('/sendMessage', async c => {
  const { message, name, number, source, timeStamp } = await bodyOf(c, {
    message: is.text,
    name: is.text,
    number: is.text,
    source: is.optional(is.text),
    timeStamp: is.number,
  })
  // The checks from here to the opt-out return before anything is stored, so a refused text leaves
  // no trace.
  if (message.length > MOST_CHARACTERS) return c.json({ error: 'tooLong' })
  const refusal = refusals.find(([words]) => message.includes(words))
  if (refusal) return c.json(refusal[1])
  const { disposition, evidences } = examine(message)
  if (disposition !== 'approved') return c.json({ compliance: [{ violations: [{ type: 'MESSAGE', evidences }] }] })

  const key = keptNumber(number)
  const known = allConversations(c).get(key)
  // A new conversation enters the map only after the last check.
  const conversation = known ?? {
    contact: { name, number: key, source },
    messages: [],
    changes: [],
    readAt: Date.now(),
  }
  // Also true after the conversation was deleted, so the notice about STOP is then sent again.
  const isFirst = !conversation.messages.length
  const { message: question, smsOptDefault } = optIn(c)
  const person = crmPeople.find(person => keptNumber(person.number) === key)
  // A known contact's own changes decide. For a new number the CRM's entry counts, and without one
  // the account's default.
  const optedOut = known ? isOptedOut(known) : (person?.optedOut ?? smsOptDefault === 'OUT')
  const refusers = [...allConversations(c).values()].filter(each => lastChange(each) === 'optout_cmd')
  // A STOP also covers other spellings that may mean the same number, hence the loose comparison
  // with all who refused instead of a lookup by key.
  const hasRefused = refusers.some(({ contact }) => mayBeSame(contact.number, number, home))
  // The one text that an opted-out contact may get: exactly the opt-in question, as the first
  // message, and not after a STOP.
  const asksToOptIn = optedOut && !hasRefused && isFirst && message === question
  if (hasRefused || (optedOut && !asksToOptIn)) return c.json({ error: 'optedOut' })
  allConversations(c).set(key, conversation)

  // Sorts after adding, because the device's clock may differ from the server's. The returned
  // object is the stored one, so the caller can still set its status.
  const add = (incoming: boolean, words: string, time: number, type?: SysMessageType) => {
    const added = newMessage(conversation, incoming, words, time)
    if (type) noteOptChange(conversation, added, type)
    conversation.messages = [...conversation.messages, added].sort((a, b) => a.timeStamp - b.timeStamp)
    return added
  }

  const isLost = message.includes('test:undelivered') || key.length < SHORTEST
  add(false, message, timeStamp, asksToOptIn ? 'first_optin_msg' : undefined).status = isLost ? 'error' : 'sent'
  // One millisecond later, so that it sorts right after the text.
  if (isFirst && !asksToOptIn) add(false, 'Reply STOP to get no more messages.', timeStamp + 1, 'optout_msg')
  const answer = (words: string, type?: SysMessageType) =>
    isLost || add(true, wordsIn(languageOf(accountOf(c)), words), Date.now() + ANSWER_AFTER, type)
  // Tested first, because the opt-in question itself contains a question mark and would otherwise
  // get the ordinary answer.
  if (asksToOptIn) answer('YES', 'optin_cmd')
  else if (message.includes('test:stop')) answer('STOP', 'optout_cmd')
  else if (message.includes('?')) answer('Yes, gladly!')
  markTexted(c, message)
  return c.body('')
})

conversations.post('/updateSMSContact', async c => {
  const { name, number } = await bodyOf(c, { name: is.text, number: is.text })
  const conversation = conversationWith(c, number)
  if (conversation) conversation.contact.name = name
  return c.json({})
})

conversations.post('/deleteConversation', async c => {
  const { contactNumber } = await bodyOf(c, { contactNumber: is.text })
  const conversation = conversationWith(c, contactNumber)
  // The entry itself stays, and with it the opt-outs and the contact for later searches. An answer
  // still on its way is dropped too.
  if (conversation) conversation.messages = []
  return c.json({ success: !!conversation })
})

// The call names no contact, so all conversations of the account are filtered.
conversations.post('/deleteSMSMessage', async c => {
  const { docId } = await bodyOf(c, { docId: is.text })
  for (const conversation of allConversations(c).values())
    conversation.messages = conversation.messages.filter(message => message.docId !== docId)
  return c.json({})
})
