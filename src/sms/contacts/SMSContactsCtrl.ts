import { ref, watch } from 'vue'
import { confirmAlert, noOrYes } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { mayGoOn } from '@/session/meanwhile'
import { go, goInstead, keepParams, keptParam } from '@/session/navigation'
import { forSearch } from '@/ui/format/forSearch'
import { labelled } from '@/ui/format/texts'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { useLongArray } from '@/ui/lists/useLongList'
import { useSteadyRows } from '@/ui/lists/useSteadyRows'
import { lookForUndelivered } from '../conversation/history'
import { NEW_MESSAGE, newMessages, removeConversation } from '../conversations'
import { besideList } from '../layout'
import { searchedDigits, titleOf } from '../numbers'
import type { SmsContact } from '../records'
import { contacts, contactWith, deleteConversation, getContacts, loadOptIn } from '../smsServices'
import { usePolling } from '../usePolling'

const POLL = 10_000
/** How many conversations are drawn at a time. */
const ROWS = 20

/** How far the user had scrolled the list when they left it. */
export const left = { scrollTop: 0 }

interface Opened {
  /** New for each opening, so that nothing of the last conversation is left on the screen. */
  id: number
  /** A number, or what names a new message. */
  contactUID: string
  theMessage?: string
}

/** The list of conversations. An opened one stands beside it where there is room. */
export function SMSContactsCtrl() {
  const opened = ref<Opened>()
  const isOpened = ({ number }: SmsContact) => number === opened.value?.contactUID

  const list = useLoadedList(
    () => getContacts({ inPassing: true }),
    () => (contacts.value ? [...newMessages(opened.value?.contactUID), ...contacts.value] : []),
  )
  void list.load()
  void loadOptIn()
  usePolling(async () => (await getContacts({ quiet: true })) && lookForUndelivered(), POLL)

  const { inUse, rows } = useSteadyRows(
    () => list.entries.value,
    ({ number }) => number,
  )
  const searchContactText = keptParam('search', '')
  const found = useLongArray(findContacts, { first: Infinity, step: ROWS })

  function findContacts() {
    const text = forSearch(searchContactText.value.trim())
    const digits = searchedDigits(text)
    return rows.value.filter(({ name, number }) => forSearch(name).includes(text) || number.includes(digits))
  }

  let lastId = 0
  function openContact(contactUID: string, theMessage?: string) {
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

  // Without room for both, the conversation gets a page of its own.
  watch(besideList, hasRoom => hasRoom || (opened.value && openContact(opened.value.contactUID)))

  /** An unread message that has just come isn't deleted with the others. */
  const mayDelete = ({ lastMsgTime, number }: SmsContact) =>
    mayGoOn(
      {
        name: `conversation ${number}`,
        read: async () => ((await getContacts({ inPassing: true })) ? (contactWith(number) ?? null) : undefined),
        isSame: now => now.lastMsgTime === lastMsgTime,
      },
      { texts: langDoc.sms.deleteConversation, show: now => now || forget(number) },
    )

  async function handleDeleteConversation(contact: SmsContact) {
    const { deleteConversation: texts, deleteModalBtn } = langDoc.sms
    const buttons = noOrYes(deleteModalBtn.cancel, deleteModalBtn.yes, 'button-danger')
    if (!(await confirmAlert(labelled(texts.title, titleOf(contact)), texts.body, buttons))) return
    const isHere = contact.newMsgs < 0
    if (isHere || ((await mayDelete(contact)) && (await deleteConversation(contact.number)))) forget(contact.number)
  }

  function forget(number: string) {
    if (opened.value?.contactUID === number) {
      opened.value = undefined
      keepParams({ contactUID: null })
    }
    removeConversation(number)
    contacts.value = contacts.value?.filter(contact => contact.number !== number)
  }

  return {
    list,
    searchContactText,
    found,
    inUse,
    opened,
    isOpened,
    openContact,
    openGiven,
    newMessage,
    handleDeleteConversation,
  }
}
