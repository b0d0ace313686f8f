import { shallowRef, watch } from 'vue'
import { asChange, upToDate } from '@/session/changes'
import { get, post, send, type RequestOptions } from '@/session/http'
import { user } from '@/session/UserData'
import type { Reviewed } from '@/ui/errors/violations'
import { digitsOf, findNumber, fullNumber, mayBeSame, sameNumber } from './numbers'
import type { SmsContact, SmsContactSuggestion, SmsMessage, SmsOptIn, SmsReport, SmsReportContact } from './records'

/** The conversations, the newest first; nothing before they are loaded. */
export const contacts = shallowRef<SmsContact[]>()

/** The question whether a new contact wants to be texted, and whether they have to be asked. */
export const optIn = shallowRef<SmsOptIn>()

/** Numbers of those who have opted out. The search doesn't tell them from those who were never asked. */
const optedOut = shallowRef<string[]>([])

/** Without its country, a number may be that of a contact who has opted out: then it counts as theirs. */
export const hasOptedOut = (number: string) =>
  optedOut.value.some(refused => (fullNumber(refused) ? mayBeSame(refused, number) : sameNumber(refused, number)))
export const noteOptOut = (number: string, hasOptedOut = true) =>
  (optedOut.value = optedOut.value.filter(other => !sameNumber(other, number)).concat(hasOptedOut ? number : []))

let newest = 0
watch(
  () => user.settings.uuid,
  () => {
    newest++
    contacts.value = optIn.value = undefined
    optedOut.value = []
  },
  { flush: 'sync' },
)

export const timeOf = ({ lastMsgTime = '' }: SmsContact) => Date.parse(lastMsgTime) || 0
const byNumber = (a: SmsContact, b: SmsContact) => (a.number < b.number ? 1 : a.number > b.number ? -1 : 0)

/** Answers whether the conversations could be loaded. */
export async function getContacts(options?: RequestOptions): Promise<boolean> {
  const mine = ++newest
  const answer = await upToDate(() => get<SmsContact[]>('/getSMSConversations', {}, options))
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
export const contactWith = (number: string) => findNumber(contacts.value ?? [], number, contact => contact.number)

/** The contact of a conversation, or a new one. */
export const getContact = (number: string): SmsContact => contactWith(number) ?? { number, name: '', newMsgs: -1 }

/** For a request that changes something: when its answer gets lost, the conversations tell whether it is done. */
const lookInContacts = (isDone: () => boolean) => async () =>
  (await getContacts({ quiet: true })) && isDone() ? { success: true } : undefined

/** Changes what the list shows, until it is loaded again. */
function patch(number: string, change: Partial<SmsContact>) {
  const changed = contactWith(number)
  contacts.value = contacts.value?.map(contact => (contact === changed ? { ...contact, ...change } : contact))
}

/** Answers whether the server saved the name. */
export async function renameContact({ number, source }: SmsContact, name: string): Promise<boolean> {
  const findLost = lookInContacts(() => contactWith(number)?.name === name)
  if ((await post('/updateSMSContact', { name, number, source }, { findLost })) === undefined) return false
  patch(number, { name })
  return true
}

/** `q` is a part of the name or of the number. */
export const searchAmplistoContacts = (q: string, type: 'name' | 'number') =>
  get<SmsContactSuggestion[]>('/searchSMSContacts', { q, type }, { quiet: true })

/** These are the same in all ways to write a number. */
const LAST_DIGITS = 8

/** Those who may have this number. Nothing: the service can't be asked. */
async function findPeople(number: string) {
  const found = await searchAmplistoContacts(digitsOf(number).slice(-LAST_DIGITS), 'number')
  return found?.filter(person => mayBeSame(person.number, number))
}

/** After the service has refused a text: whether that is because the contact wants none. */
export const wantsNoTexts = async (number: string) => !!(await findPeople(number))?.some(({ optedOut }) => optedOut)

/** What the service knows about a number: whose it is, and whether they may be texted. Nothing: it can't be asked. */
export async function findPerson(number: string): Promise<Partial<SmsContactSuggestion> | undefined> {
  const found = await findPeople(number)
  const person = found?.find(person => sameNumber(person.number, number))
  // Without its country, the number may be that of a contact who wants no texts.
  if (!person && found?.some(({ optedOut }) => optedOut)) noteOptOut(number)
  return found && (person ?? {})
}

/** The messages after `since`, or all of them, the oldest first. Then the conversation counts as read. */
export async function getMessages({ number }: SmsContact, since?: number, options?: RequestOptions) {
  const read = () => post<SmsMessage[]>('/getMessages', { contactId: number, since }, options)
  const isUnread = !!contactWith(number)?.newMsgs
  const messages = await (isUnread ? asChange(read) : read())
  if (isUnread && messages) patch(number, { newMsgs: 0 })
  return messages
}

/** Answers whether `optIn` is known. */
export const loadOptIn = async () =>
  !!(optIn.value ??=
    (await post<SmsOptIn>('/getCustomSmsMsg', { type: 'optin_msg' }, { inPassing: true })) ?? undefined)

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
