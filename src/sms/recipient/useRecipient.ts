import { computed, type Reactive, type ShallowRef } from 'vue'
import { addressTo, asksConsent, isNew, type Conversation } from '../conversations'
import { fullNumber, plainNumber, titleOf } from '../numbers'
import type { SmsContact } from '../records'
import { contactWith, findPerson, getContact, optIn } from '../smsServices'

/** Who gets a new message. `load` shows the conversation that there already is with a contact. */
export function useRecipient(opened: ShallowRef<Conversation>, load: () => Promise<unknown>) {
  /** A text on its way keeps the recipient that it was written to. */
  const isOpen = computed(() => isNew(opened.value) && !opened.value.outbox.length)
  /** The chosen person, or what is typed. */
  const to = computed(() => titleOf(opened.value.contact) || opened.value.to)
  const number = computed(() => opened.value.contact.number || opened.value.to.trim())

  function typeRecipient(text: string) {
    if (isOpen.value) Object.assign(opened.value, { to: text, contact: getContact('') })
  }

  async function choose(person: Omit<SmsContact, 'newMsgs'>) {
    if (!isOpen.value) return
    const known = contactWith(person.number)
    opened.value = addressTo(opened.value, known ?? { ...person, newMsgs: -1 })
    await (known ? load() : lookUp(opened.value.contact))
  }

  /** When the first text is sent, a typed number becomes the recipient. */
  function confirm() {
    const typed = fullNumber(number.value) ?? plainNumber(number.value)
    if (!opened.value.contact.number) opened.value = addressTo(opened.value, getContact(typed))
  }

  return {
    isOpen,
    to,
    number,
    optIn,
    asksConsent: computed(() => asksConsent(opened.value)),
    typeRecipient,
    choose,
    confirm,
  }
}

/** Asks whose number it is, and whether they want texts. Answers whether that is known. */
export async function lookUp(contact: SmsContact): Promise<boolean> {
  if (contact.optedOut !== undefined) return true
  const person = await findPerson(contact.number)
  if (!person) return false
  const { name = '', optedOut, source } = person
  Object.assign(contact, { name: contact.name || name, optedOut, source: contact.source ?? source })
  return true
}

export type Recipient = Reactive<ReturnType<typeof useRecipient>>
