import { ref, watch } from 'vue'
import { get, post, send, type RequestOptions } from '@/session/http'
import { user } from '@/session/UserData'
import type { Reviewed } from '@/ui/errors/violations'
import { localDigits, sameNumber } from './numbers'
import type { SmsContact, SmsContactSuggestion, SmsMessage, SmsOptIn, SmsReport, SmsReportContact } from './records'

/** What the route of a conversation is given for a new message. */
export const NEW_MESSAGE = 'nmsg'

/** The conversations, the newest first; nothing before they have come. */
export const contacts = ref<SmsContact[]>()

let newest = 0
watch(
  () => user.settings.uuid,
  () => {
    newest++
    contacts.value = undefined
  },
  { flush: 'sync' },
)

const timeOf = ({ lastMsgTime = '' }: SmsContact) => Date.parse(lastMsgTime) || 0
const byText = (one: string, other: string) => (one < other ? 1 : one > other ? -1 : 0)

/** Brings the conversations up to date; says whether they came. */
export async function getContacts(options?: RequestOptions): Promise<boolean> {
  const mine = ++newest
  const answer = await get<SmsContact[]>('/getSMSConversations', {}, options)
  if (!Array.isArray(answer)) return false
  // Those of the same moment never change places.
  if (mine === newest) contacts.value = answer.sort((a, b) => timeOf(b) - timeOf(a) || byText(a.number, b.number))
  return true
}

/** The one whom somebody means by a number, if there is a conversation with them. */
export const contactWith = (number: string) => contacts.value?.find(contact => sameNumber(contact.number, number))

/** The partner of a conversation, or somebody blank for a new message. */
export const getContact = (number: string): SmsContact =>
  (number !== NEW_MESSAGE && contactWith(number)) || { number: '', name: '', newMsgs: -1 }

export const updateContact = (contact: Pick<SmsContact, 'name' | 'number' | 'source'>) =>
  post('/updateSMSContact', contact)

/** Everybody whom the person can text, by a part of the name or of the number. */
export const searchAmplistoContacts = (q: string, type: 'name' | 'number') =>
  get<SmsContactSuggestion[]>('/searchSMSContacts', { q, type }, { quiet: true })

/** Whose number it is, and whether they may be texted, as far as the service knows. */
export async function findPerson(number: string): Promise<SmsContactSuggestion | undefined> {
  const found = await searchAmplistoContacts(localDigits(number), 'number')
  return found?.find(person => sameNumber(person.number, number))
}

/** The messages that are newer than the given moment, or all of them, the oldest first. */
export const getMessages = ({ number }: SmsContact, since?: number, options?: RequestOptions) =>
  post<SmsMessage[]>('/getMessages', { contactId: number, since }, options)

export const getCustomSmsMsg = () => post<SmsOptIn>('/getCustomSmsMsg', { type: 'optin_msg' }, { inPassing: true })
export const confirmedOptOutMsg = () => post('/confirmedOptOutMsgOn', undefined, { quiet: true })

export async function deleteConversation(contactNumber: string): Promise<boolean> {
  const answer = await post<{ success: boolean }>('/deleteConversation', { contactNumber })
  return !!answer?.success
}

/** Says whether the server has deleted it. */
export const deleteMessage = async (docId: string) => (await post('/deleteSMSMessage', { docId })) !== undefined

export const getReports = (offset: number, limit: number) =>
  get<{ offset: number; reports: SmsReport[] }>('/reports', { offset, limit }, { inPassing: true })

export const searchReportContacts = (reportId: string, offset: number, limit: number) =>
  get<{ offset: number; contacts: SmsReportContact[] }>(
    '/report/contacts',
    { reportId, offset, limit },
    { inPassing: true },
  )

/** The answer to a text that didn't go out. Any other one is a refusal without a reason that the person could mend. */
export interface SmsSendError extends Reviewed {
  /** The compliance review couldn't be reached. */
  complianceError?: boolean
}

/** What became of a text: nothing to say when it was accepted, "lost" when nobody knows. */
export async function sendMessage(message: SmsMessage): Promise<SmsSendError | 'lost' | undefined> {
  const outcome = await send<SmsSendError | null>('POST', '/sendMessage', message, { inPassing: true })
  return outcome.kind === 'answer' ? (outcome.body ?? undefined) : 'lost'
}
