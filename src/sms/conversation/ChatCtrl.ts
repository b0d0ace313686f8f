import { computed, onScopeDispose, reactive, shallowRef, watch } from 'vue'
import { onReturn } from '@/platform/onReturn'
import { confirmAlert, noOrYes } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { useLoaded } from '@/ui/lists/useLoaded'
import { isBlocked, isNew, leaveConversation, openConversation } from '../conversations'
import { besideList } from '../layout'
import { titleOf } from '../numbers'
import { useRecipient } from '../recipient/useRecipient'
import type { SmsMessage } from '../records'
import { contacts, contactWith, getContacts, loadOptIn } from '../smsServices'
import { usePolling } from '../usePolling'
import { fetchMessages, loadMessages, messagesOf, removeMessage } from './history'
import { drop, useSending } from './useSending'

const POLL = 5000

/** Shows a conversation, or a new message, which becomes one when its first text is sent. */
export function ChatCtrl(contactUID: string, article?: string) {
  const conversation = shallowRef(openConversation(contactUID, article))
  /** As the server has it: another page may have renamed the contact. */
  const contact = computed(() => contactWith(conversation.value.contact.number) ?? conversation.value.contact)

  const { clear, load, phase } = useLoaded(async () => {
    if (!contacts.value && !(await getContacts({ inPassing: true }))) return false
    const asked = conversation.value
    if (asked.contact.number && !(await loadMessages(asked))) return false
    return !isNew(asked) || loadOptIn()
  })
  void load()
  const isShown = () => phase.value === 'ready' && !!conversation.value.contact.number
  const addNew = async () => isShown() && fetchMessages(conversation.value)
  usePolling(addNew, POLL)
  // The polls bring only what is new. Another page may have deleted messages, or the whole conversation.
  const loadAgain = () => isShown() && load()
  onReturn(loadAgain)
  // The list may know sooner that there is an answer, or that the conversation is gone.
  watch(
    () => contactWith(conversation.value.contact.number),
    kept => (kept ? kept.newMsgs && addNew() : loadAgain()),
  )

  const recipient = reactive(
    useRecipient(conversation, () => {
      clear()
      return load()
    }),
  )

  // A phone that is turned shows the same conversation on another page.
  const layout = besideList.value
  onScopeDispose(() => layout === besideList.value && leaveConversation(conversation.value))

  async function handleDeleteMessage(message: SmsMessage) {
    const { deleteMessage, deleteModalBtn } = langDoc.sms
    const buttons = noOrYes(deleteModalBtn.cancel, deleteModalBtn.yes, 'button-danger')
    const asked = conversation.value
    if (!(await confirmAlert(deleteMessage.title, deleteMessage.body, buttons))) return
    if (message.smsuid) await removeMessage(asked, message)
    else drop(asked, message)
  }

  return {
    conversation,
    contact,
    title: computed(() => titleOf(contact.value) || langDoc.sms.newMessage),
    isNew: computed(() => isNew(conversation.value)),
    isBlocked: computed(() => isBlocked(conversation.value)),
    phase,
    load,
    recipient,
    messages: computed(() => messagesOf(conversation.value)),
    ...useSending(conversation, recipient),
    handleDeleteMessage,
  }
}
