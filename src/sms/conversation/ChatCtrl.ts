import { computed, reactive } from 'vue'
import { confirmAlert, noOrYes } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { useLoaded } from '@/ui/lists/useLoaded'
import { readableNumber } from '../numbers'
import { useRecipient } from '../recipient/useRecipient'
import type { SmsContact, SmsMessage } from '../records'
import { contacts, getContact, getContacts, NEW_MESSAGE } from '../smsServices'
import { addGiven } from '../unsent'
import { usePolling } from '../usePolling'
import { useConversation } from './useConversation'
import { useHistory } from './useHistory'
import { useSending } from './useSending'

const POLL = 5000

/** A conversation, or a new message, which becomes one when its first text is sent. */
export function ChatCtrl(contactUID: string, theMessage = '') {
  const conversation = useConversation(contactUID)
  const { contact, isBlocked, isNew, unsent } = conversation
  const title = computed(() => contact.value.name || readableNumber(contact.value.number) || langDoc.sms.newMessage)
  if (theMessage) addGiven(unsent.value, theMessage)

  const history = useHistory(conversation)
  const recipient = reactive(useRecipient(conversation, openKnown))

  const { clear, load, phase } = useLoaded(async () => {
    if (!contacts.value && !(await getContacts({ inPassing: true }))) return false
    if (!contact.value.number) conversation.open(getContact(contactUID))
    if (!isNew.value) return history.load()
    if (contactUID !== NEW_MESSAGE) recipient.to = contactUID
    return recipient.loadOptIn()
  })
  void load()
  usePolling(async () => !isNew.value && phase.value === 'ready' && history.fetchMessages(), POLL)

  async function openKnown(known: SmsContact): Promise<void> {
    conversation.continueWith(known)
    clear()
    await load()
  }

  const { drop, ...sending } = useSending(conversation, history, recipient, phase)

  async function handleDeleteMessage(message: SmsMessage) {
    const { deleteMessage, deleteModalBtn } = langDoc.sms
    const buttons = noOrYes(deleteModalBtn.cancel, deleteModalBtn.yes, 'button-danger')
    if (!(await confirmAlert(deleteMessage.title, deleteMessage.body, buttons))) return
    if (message.smsuid) await history.remove(message)
    else drop(message)
  }

  return {
    contact,
    title,
    isNew,
    isBlocked,
    unsent,
    phase,
    load,
    recipient,
    messages: history.messages,
    ...sending,
    handleDeleteMessage,
  }
}
