import { randomUUID } from 'node:crypto'
import type { SmsContact, SmsMessage, SmsOptIn, SysMessageType } from '../../../src/sms/records'
import { crmPeople, sampleConversations } from '../../sample/conversations'
import { accountOf, area, perAccount, settingsOf, type Call } from '../../world'
import { examine } from '../shares/compliance'

/** Text messages between the people and their clients, as the provider would send and bring them. */
export const conversations = area()

interface Conversation {
  contact: Pick<SmsContact, 'name' | 'number' | 'source' | 'optedOut'>
  /** In order; those of the future have yet to come. */
  messages: SmsMessage[]
  /** When they were last read. */
  readAt: number
}

const MINUTE = 60_000

/** A number as it is kept, however it was written. */
export function keptNumber(written: string) {
  const digits = written.replace(/\D/g, '')
  return `+${digits.length === 10 ? '1' : ''}${digits}`
}

const write = (
  { contact: { name, number, source } }: Conversation,
  incoming: boolean,
  message: string,
  timeStamp: number,
  more: Partial<SmsMessage> = {},
): SmsMessage => {
  const ids = { smsuid: randomUUID(), docId: randomUUID() }
  return { uid: incoming ? number : 'self', message, timeStamp, number, name, source, incoming, ...ids, ...more }
}

const store = perAccount(() => {
  const now = Date.now()
  const all = sampleConversations.map(({ lines, optedOut, unread = 0, ...contact }) => {
    const talk: Conversation = { contact: { ...contact, optedOut }, messages: [], readAt: now }
    talk.messages = lines
      .map(([minutes, way, words]) => write(talk, way === 'in', words, now - minutes * MINUTE))
      .sort((a, b) => a.timeStamp - b.timeStamp)
    if (optedOut) talk.messages.at(-1)!.sysMessageType = 'optout_cmd'
    if (unread) talk.readAt = talk.messages.at(-unread)!.timeStamp - 1
    return [contact.number, talk] as const
  })
  return new Map(all)
})

export const conversationWith = (c: Call, number: string) => store(c).get(keptNumber(number))

const arrived = ({ messages }: Conversation) => {
  const now = Date.now()
  return messages.filter(({ timeStamp }) => timeStamp <= now)
}

const leavesOptedOut: Record<SysMessageType, boolean> = {
  optin_cmd: false,
  optout_msg: false,
  optout_cmd: true,
  optin_msg: true,
  first_optin_msg: true,
}

/** Whether the last word on it was a no. */
export function isOptedOut(conversation: Conversation): boolean {
  const type = arrived(conversation)
    .filter(({ sysMessageType }) => sysMessageType)
    .at(-1)?.sysMessageType
  return type ? leavesOptedOut[type] : !!conversation.contact.optedOut
}

export const contactsOf = (c: Call): SmsContact[] =>
  [...store(c).values()].map(conversation => {
    const { contact, readAt } = conversation
    const there = arrived(conversation)
    const last = there.filter(({ sysMessageType }) => sysMessageType !== 'optout_msg').at(-1)
    const isNew = (one: SmsMessage) => one.incoming && one.timeStamp > readAt
    return {
      ...contact,
      optedOut: isOptedOut(conversation),
      newMsgs: there.filter(isNew).length,
      lastMsg: last?.message ?? '',
      lastMsgTime: new Date(last?.timeStamp ?? readAt).toISOString(),
    }
  })

conversations.get('/getSMSConversations', c => c.json(contactsOf(c)))

conversations.post('/getMessages', async c => {
  const { contactId, since = 0 } = await c.req.json<{ contactId: string; since?: number }>()
  const conversation = conversationWith(c, contactId)
  if (!conversation) return c.json([])
  conversation.readAt = Date.now()
  return c.json(arrived(conversation).filter(({ timeStamp }) => timeStamp > since))
})

/** The clients of one of the sample people have to agree before anything else. */
const optIn = (c: Call): SmsOptIn => ({
  message: `${settingsOf(c).profile!.firstName} (Northlight Advisory): may I text you here? Reply YES to agree.`,
  smsOptDefault: accountOf(c).name === 'listview' ? 'OUT' : 'IN',
})

conversations.post('/getCustomSmsMsg', c => c.json(optIn(c)))

conversations.post('/confirmedOptOutMsgOn', c => {
  const { entTools } = settingsOf(c)
  if (entTools) entTools.confirmedOptOutMsgOn = new Date().toISOString()
  return c.json({})
})

const ANSWER_AFTER = 4000

/** Words with which one sees what is rare. */
const refusals: [words: string, answer: object][] = [
  ['test:unreviewed', { complianceError: true }],
  ['test:refused', { error: 'provider' }],
]

/** An empty answer says that the text has gone out. */
conversations.post('/sendMessage', async c => {
  const { message, name, number, source } = await c.req.json<SmsMessage>()
  const refusal = refusals.find(([words]) => message.includes(words))
  if (refusal) return c.json(refusal[1])
  const { disposition, evidences } = examine(message)
  if (disposition !== 'approved') return c.json({ compliance: [{ violations: [{ type: 'MESSAGE', evidences }] }] })

  const key = keptNumber(number)
  const known = store(c).get(key)
  const { message: question, smsOptDefault } = optIn(c)
  const person = crmPeople.find(one => keptNumber(one.number) === key)
  const asks = !known && (person?.optedOut ?? smsOptDefault === 'OUT')
  if (known ? isOptedOut(known) : asks && message !== question) return c.json({ error: 'optedOut' })

  const conversation = known ?? { contact: { name, number: key, source }, messages: [], readAt: Date.now() }
  store(c).set(key, conversation)

  const { messages } = conversation
  const now = Math.max(Date.now(), (arrived(conversation).at(-1)?.timeStamp ?? 0) + 1)
  const add = (incoming: boolean, words: string, after: number, more?: Partial<SmsMessage>) =>
    messages.push(write(conversation, incoming, words, now + after, more))

  const isLost = message.includes('test:undelivered')
  add(false, message, 0, { status: isLost ? 'error' : 'sent', ...(asks && { sysMessageType: 'first_optin_msg' }) })
  if (!known && !asks) add(false, 'Reply STOP to get no more messages.', 1, { sysMessageType: 'optout_msg' })
  if (asks) add(true, 'YES', ANSWER_AFTER, { sysMessageType: 'optin_cmd' })
  else if (message.includes('test:stop')) add(true, 'STOP', ANSWER_AFTER, { sysMessageType: 'optout_cmd' })
  else if (message.includes('?')) add(true, 'Yes, gladly!', ANSWER_AFTER)
  messages.sort((a, b) => a.timeStamp - b.timeStamp)
  return c.body('')
})

conversations.post('/updateSMSContact', async c => {
  const { name, number } = await c.req.json<SmsContact>()
  const conversation = conversationWith(c, number)
  if (conversation) conversation.contact.name = name
  return c.json({})
})

conversations.post('/deleteConversation', async c => {
  const { contactNumber } = await c.req.json<{ contactNumber: string }>()
  return c.json({ success: store(c).delete(keptNumber(contactNumber)) })
})

conversations.post('/deleteSMSMessage', async c => {
  const { docId } = await c.req.json<{ docId: string }>()
  for (const conversation of store(c).values())
    conversation.messages = conversation.messages.filter(message => message.docId !== docId)
  return c.json({})
})
