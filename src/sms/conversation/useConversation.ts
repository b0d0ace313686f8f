import { computed, ref, shallowRef, watch } from 'vue'
import type { SmsContact } from '../records'
import { contactWith, getContact, hasOptedOut } from '../smsServices'
import { joinTexts, unsentWith } from '../unsent'

export type Conversation = ReturnType<typeof useConversation>

/** The contact, and what the user wrote to them that the server doesn't hold yet. */
export function useConversation(contactUID: string) {
  const contact = ref<SmsContact>({ ...getContact(contactUID) })
  const isNew = computed(() => contact.value.newMsgs < 0)
  /** Those who were never asked whether they want texts may be asked in a new message. */
  const isBlocked = computed(() => !!contact.value.optedOut && (!isNew.value || hasOptedOut(contact.value.number)))
  const unsent = shallowRef(unsentWith(contact.value.number))

  // The server writes a typed number in its own way, and another page may have renamed the contact.
  watch(
    () => contactWith(contact.value.number),
    kept => kept && Object.assign(contact.value, { name: kept.name, number: kept.number, source: kept.source }),
  )

  function open(next: SmsContact) {
    contact.value = { ...next }
    unsent.value = unsentWith(next.number)
  }

  /** Opens a conversation in place of the new message, and takes along what was written there. */
  function continueWith(next: SmsContact) {
    const { outbox, text } = unsent.value
    Object.assign(unsent.value, { text: '', outbox: [], recipient: undefined })
    open(next)
    unsent.value.text = joinTexts(unsent.value.text, text)
    unsent.value.outbox.push(...outbox)
  }

  return { contact, isNew, isBlocked, unsent, open, continueWith }
}
