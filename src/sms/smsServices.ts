import { reactive, shallowRef, watch } from 'vue'
import { get, post, send, type RequestOptions } from '@/session/http'
import { user } from '@/session/UserData'
import type { Reviewed } from '@/ui/errors/violations'
import { localDigits, sameNumber } from './numbers'
import type { SmsContact, SmsContactSuggestion, SmsMessage, SmsOptIn, SmsReport, SmsReportContact } from './records'

/** The `contactUID` of a new message. */
export const NEW_MESSAGE = 'nmsg'

/** The conversations, the newest first; nothing before they are loaded. */
export const contacts = shallowRef<SmsContact[]>()

/** Local digits of those who have opted out. To the search, they are like those who were never asked. */
const optedOut = reactive(new Set<string>())

export const hasOptedOut = (number: string) => optedOut.has(localDigits(number))
export const noteOptOut = (number: string, hasOptedOut = true) =>
  optedOut[hasOptedOut ? 'add' : 'delete'](localDigits(number))

let newest = 0
watch(
  () => user.settings.uuid,
  () => {
    newest++
    contacts.value = undefined
    optedOut.clear()
  },
  { flush: 'sync' },
)

export const timeOf = ({ lastMsgTime = '' }: SmsContact) => Date.parse(lastMsgTime) || 0
const byNumber = (a: SmsContact, b: SmsContact) => (a.number < b.number ? 1 : a.number > b.number ? -1 : 0)

/** Answers whether the conversations could be loaded. */
export async function getContacts(options?: RequestOptions): Promise<boolean> {
  const mine = ++newest
  const answer = await get<SmsContact[]>('/getSMSConversations', {}, options)
  if (!Array.isArray(answer)) return false
  if (mine !== newest) return true
  const named = answer.map(contact => ({ ...contact, name: contact.name ?? '' }))
  // Conversations with the same time keep their order.
  named.sort((a, b) => timeOf(b) - timeOf(a) || byNumber(a, b))
  // Usually nothing is new, and nothing has to be drawn.
  if (JSON.stringify(named) !== JSON.stringify(contacts.value)) contacts.value = named
  return true
}

/** The contact with this number, however it is written, if there is a conversation. */
export const contactWith = (number: string) => contacts.value?.find(contact => sameNumber(contact.number, number))

/** The contact of a conversation, or a new one. */
export const getContact = (number: string): SmsContact =>
  contactWith(number) ?? { number: number === NEW_MESSAGE ? '' : number, name: '', newMsgs: -1 }

/** For a request that changes something: when its answer gets lost, the conversations tell whether it is done. */
const lookInContacts = (isDone: () => boolean) => async () =>
  (await getContacts({ quiet: true })) && isDone() ? { success: true } : undefined

export const updateContact = (contact: Pick<SmsContact, 'name' | 'number' | 'source'>) =>
  post('/updateSMSContact', contact, {
    findLost: lookInContacts(() => contactWith(contact.number)?.name === contact.name),
  })

/** `q` is a part of the name or of the number. */
export const searchAmplistoContacts = (q: string, type: 'name' | 'number') =>
  get<SmsContactSuggestion[]>('/searchSMSContacts', { q, type }, { quiet: true })

/** What the service knows about a number: whose it is, and whether they may be texted. */
export async function findPerson(number: string): Promise<SmsContactSuggestion | undefined> {
  const found = await searchAmplistoContacts(localDigits(number), 'number')
  return found?.find(person => sameNumber(person.number, number))
}

/** The messages after `since`, or all of them, the oldest first. Then the conversation counts as read. */
export async function getMessages({ number }: SmsContact, since?: number, options?: RequestOptions) {
  const messages = await post<SmsMessage[]>('/getMessages', { contactId: number, since }, options)
  const unread = messages && contactWith(number)
  if (unread?.newMsgs)
    contacts.value = contacts.value!.map(contact => (contact === unread ? { ...contact, newMsgs: 0 } : contact))
  return messages
}

export const getCustomSmsMsg = () => post<SmsOptIn>('/getCustomSmsMsg', { type: 'optin_msg' }, { inPassing: true })
export const confirmedOptOutMsg = () => post('/confirmedOptOutMsgOn', undefined, { quiet: true })

/** Answers whether the server deleted it. */
export async function deleteConversation(contactNumber: string): Promise<boolean> {
  const findLost = lookInContacts(() => !contactWith(contactNumber))
  const options = { inPassing: true, wantsRecord: true, findLost }
  return !!(await post<{ success: boolean }>('/deleteConversation', { contactNumber }, options))?.success
}

/** Answers whether the server deleted it. */
export async function deleteMessage(contact: SmsContact, { docId, timeStamp }: SmsMessage): Promise<boolean> {
  const findLost = async () => {
    const left = await getMessages(contact, timeStamp - 1, { quiet: true })
    return left?.every(message => message.docId !== docId) || undefined
  }
  return (await post('/deleteSMSMessage', { docId }, { inPassing: true, findLost })) !== undefined
}

export const getReports = (offset: number, limit: number) =>
  get<{ offset: number; reports: SmsReport[] }>('/reports', { offset, limit }, { inPassing: true })

export const searchReportContacts = (reportId: string, offset: number, limit: number) =>
  get<{ offset: number; contacts: SmsReportContact[] }>(
    '/report/contacts',
    { reportId, offset, limit },
    { inPassing: true },
  )

/** The answer to a refused text. Without either field, the user can only try again. */
export interface SmsSendError extends Reviewed {
  /** The review for compliance can't be reached. */
  complianceError?: boolean
}

/** Nothing when the text was accepted, "lost" when no answer came and `hasArrived` doesn't find the text either. */
export async function sendMessage(
  message: SmsMessage,
  hasArrived: () => Promise<boolean>,
): Promise<SmsSendError | 'lost' | undefined> {
  const findLost = async () => ((await hasArrived()) ? null : undefined)
  const outcome = await send<SmsSendError | null>('POST', '/sendMessage', message, { inPassing: true, findLost })
  return outcome.kind === 'answer' ? (outcome.body ?? undefined) : 'lost'
}
