import { computed, ref, watch, type Reactive } from 'vue'
import type { Conversation } from '../conversation/useConversation'
import { readableNumber, titleOf } from '../numbers'
import type { SmsContact, SmsOptIn } from '../records'
import { contactWith, findPerson, getContact, getCustomSmsMsg, NEW_MESSAGE } from '../smsServices'

/** Who gets a new message. `openKnown` opens the conversation that there already is with a contact. */
export function useRecipient(
  { contact, isBlocked, isNew, unsent }: Conversation,
  openKnown: (known: SmsContact) => Promise<unknown>,
) {
  /** The text in the field: a number, or the name of the chosen person. */
  const to = ref(readableNumber(contact.value.number))
  // Words that wait keep their recipient.
  const { outbox, recipient, text } = unsent.value
  if (recipient && (text.trim() || outbox.length)) [to.value, contact.value] = [recipient.to, { ...recipient.contact }]
  watch(
    [to, contact],
    () => isNew.value && (unsent.value.recipient = { to: to.value, contact: { ...contact.value } }),
    { deep: true },
  )
  const number = computed(() => contact.value.number || to.value.trim())

  const optIn = ref<SmsOptIn>()
  const loadOptIn = async () => !!(optIn.value = (await getCustomSmsMsg()) ?? undefined)
  /** The first text has to be the question whether they want to be texted. */
  const asksConsent = computed(
    () =>
      isNew.value &&
      !isBlocked.value &&
      !contactWith(number.value) &&
      (contact.value.optedOut ?? optIn.value?.smsOptDefault === 'OUT'),
  )

  function typeRecipient(text: string) {
    to.value = text
    if (contact.value.number) contact.value = getContact(NEW_MESSAGE)
  }

  async function choose({ name, number, optedOut, source }: Omit<SmsContact, 'newMsgs'>) {
    const known = contactWith(number)
    if (known) return openKnown(known)
    contact.value = { name, number, optedOut, source, newMsgs: -1 }
    to.value = titleOf({ name, number })
    await lookUp()
  }

  /** Asks whose number it is and whether they want texts. Answers whether it is still the recipient's. */
  async function lookUp() {
    const asked = contact.value
    if (asked.optedOut === undefined) {
      const { name = '', optedOut, source } = (await findPerson(asked.number)) ?? {}
      Object.assign(asked, { name: asked.name || name, optedOut, source: asked.source ?? source })
    }
    return asked === contact.value
  }

  /** Before the first text goes out: a typed number becomes the contact. */
  function confirm() {
    contact.value.number = number.value
    return lookUp()
  }

  return { to, number, optIn, loadOptIn, asksConsent, typeRecipient, choose, confirm }
}

export type Recipient = Reactive<ReturnType<typeof useRecipient>>
