import { computed, reactive, watch } from 'vue'
import { onReturn } from '@/platform/onReturn'
import { confirmAlert, noOrYes } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { useLoaded } from '@/ui/lists/useLoaded'
import { titleOf } from '../numbers'
import { useRecipient } from '../recipient/useRecipient'
import type { SmsContact, SmsMessage } from '../records'
import { contacts, contactWith, getContacts } from '../smsServices'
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
  const title = computed(() => titleOf(contact.value) || langDoc.sms.newMessage)

  const history = useHistory(conversation)
  const recipient = reactive(useRecipient(conversation, openKnown))
  if (theMessage) addGiven(unsent.value, theMessage)

  const { clear, load, phase } = useLoaded(async () => {
    if (!contacts.value && !(await getContacts({ inPassing: true }))) return false
    const known = isNew.value && contactWith(contact.value.number)
    if (known) conversation.continueWith(known)
    if (contact.value.number && !(await history.load())) return false
    // The list doesn't have this conversation yet.
    if (isNew.value && history.held.value.length) conversation.continueWith({ ...contact.value, newMsgs: 0 })
    return !isNew.value || recipient.loadOptIn()
  })
  void load()
  const isShown = () => phase.value === 'ready' && !isNew.value
  const addNew = async () => isShown() && history.fetchMessages()
  usePolling(addNew, POLL)
  // The polls bring only what is new. Another page may have deleted messages, or the whole conversation.
  const loadAgain = () => isShown() && load()
  onReturn(loadAgain)
  // The list may know sooner that there is an answer, or that the conversation is gone.
  watch(
    () => contactWith(contact.value.number),
    kept => (kept ? kept.newMsgs && addNew() : loadAgain()),
  )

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
