import { ref, watch } from 'vue'
import { confirmAlert, noOrYes } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { mayGoOn } from '@/session/meanwhile'
import { go, goInstead, keepParams } from '@/session/navigation'
import { forSearch } from '@/ui/format/forSearch'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { useLongArray } from '@/ui/lists/useLongList'
import { besideList } from '../layout'
import { plainNumber, sameNumber } from '../numbers'
import type { SmsContact } from '../records'
import { contacts, contactWith, deleteConversation, getContacts, NEW_MESSAGE } from '../smsServices'
import { takeGiven } from '../unsent'
import { usePolling } from '../usePolling'

const POLL = 10_000
/** How many conversations are drawn at a time. */
const ROWS = 20

/** How the user left the list. "Back" also restores the search. */
export const left: { scrollTop: number; visit?: number; search: string } = { scrollTop: 0, search: '' }

interface Opened {
  /** New for each opening, so that nothing of the last conversation is left on the screen. */
  id: number
  contactUID: string
  theMessage?: string
}

/** The list of conversations. An opened one stands beside it where there is room. */
export function SMSContactsCtrl(visit?: number) {
  const list = useLoadedList(
    () => getContacts({ inPassing: true }),
    () => contacts.value ?? [],
  )
  void list.load()
  usePolling(() => getContacts({ quiet: true }), POLL)

  const searchContactText = ref(left.visit === visit ? left.search : '')
  watch(searchContactText, search => Object.assign(left, { visit, search }))
  const found = useLongArray(findContacts, { first: Infinity, step: ROWS })

  function findContacts() {
    const text = forSearch(searchContactText.value.trim())
    const digits = plainNumber(text)
    return list.entries.value.filter(({ name, number }) => forSearch(name).includes(text) || number.includes(digits))
  }

  const opened = ref<Opened>()
  /** The number of the opened conversation; empty in a new message. */
  const selected = ref('')
  const isSelected = ({ number }: SmsContact) => !!selected.value && sameNumber(number, selected.value)

  let lastId = 0
  function openContact(contactUID: string, theMessage = contactUID === NEW_MESSAGE ? undefined : takeGiven()) {
    if (!besideList.value) return go('main.smschat', { contactUID, theMessage }, true)
    opened.value = { id: ++lastId, contactUID, theMessage }
  }
  const newMessage = () => openContact(NEW_MESSAGE)

  /** Opens the conversation in the address, and takes it out of the address: "back" leads to the list. */
  async function openGiven(contactUID: string, theMessage?: string) {
    if (besideList.value) return openContact(contactUID, theMessage)
    await goInstead('main.smscontacts', {}, true)
    await openContact(contactUID, theMessage)
  }

  // What was to be sent is kept with the conversation by now.
  watch([opened, selected], () => {
    if (besideList.value)
      keepParams({ contactUID: opened.value ? selected.value || NEW_MESSAGE : null, theMessage: '' })
  })

  // Without room for both, the conversation gets a page of its own.
  watch(besideList, hasRoom => hasRoom || (opened.value && openContact(selected.value || NEW_MESSAGE)))

  /** An unread message that has just come isn't deleted with the others. */
  const mayDelete = ({ lastMsgTime, number }: SmsContact) =>
    mayGoOn(
      {
        read: async () => ((await getContacts({ inPassing: true })) ? (contactWith(number) ?? null) : undefined),
        isSame: now => now.lastMsgTime === lastMsgTime,
      },
      { texts: langDoc.sms.deleteConversation, show: now => now || close(number) },
    )

  async function handleDeleteConversation(contact: SmsContact) {
    const { deleteConversation: texts, deleteModalBtn } = langDoc.sms
    const buttons = noOrYes(deleteModalBtn.cancel, deleteModalBtn.yes, 'button-danger')
    if (!(await confirmAlert(texts.title, texts.body, buttons))) return
    if (!(await mayDelete(contact)) || !(await deleteConversation(contact.number))) return
    close(contact.number)
    contacts.value = contacts.value?.filter(({ number }) => number !== contact.number)
  }

  function close(number: string) {
    if (selected.value && sameNumber(number, selected.value)) opened.value = undefined
  }

  return {
    list,
    searchContactText,
    found,
    opened,
    selected,
    isSelected,
    openContact,
    openGiven,
    newMessage,
    handleDeleteConversation,
  }
}
