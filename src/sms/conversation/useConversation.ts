import { computed, ref, shallowRef } from 'vue'
import type { SmsContact } from '../records'
import { getContact } from '../smsServices'
import { joinTexts, unsentWith } from '../unsent'

export type Conversation = ReturnType<typeof useConversation>

/** The contact, and what the user wrote to them that the server doesn't hold yet. */
export function useConversation(contactUID: string) {
  const contact = ref<SmsContact>({ ...getContact(contactUID) })
  const isNew = computed(() => contact.value.newMsgs < 0)
  const isBlocked = computed(() => !isNew.value && !!contact.value.optedOut)
  const unsent = shallowRef(unsentWith(contact.value.number))

  function open(next: SmsContact) {
    contact.value = { ...next }
    unsent.value = unsentWith(next.number)
  }

  /** Opens a conversation in place of the new message, and takes along what was written there. */
  function continueWith(next: SmsContact) {
    const { outbox, text } = unsent.value
    Object.assign(unsent.value, { text: '', outbox: [] })
    open(next)
    unsent.value.text = joinTexts(unsent.value.text, text)
    unsent.value.outbox.push(...outbox)
  }

  return { contact, isNew, isBlocked, unsent, open, continueWith }
}
