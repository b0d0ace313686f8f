/*
 * Shows the user's contacts, marks a new one for a while and deletes several at once. The first
 * load comes before marking, since marking draws further rows from the list. Opening a contact
 * puts the search term on the referrer stack, which brings it back later as `sought`. Selection
 * mode has its own ticks, and deletion works on those that are also visible.
 */
import { computed, onScopeDispose, ref } from 'vue'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { mayGoOn } from '@/session/meanwhile'
import { go } from '@/session/navigation'
import { contains } from '../comparing'
import { detailsOf } from '../contactFields'
import { archiveMultipleContacts, getContactsByIds } from '../ECommunicationData'
import { useContacts } from '../recipients/useContacts'
import { useTicks } from '../recipients/useTicks'
import type { EmailContact } from '../records'
import { pushReferrerStack } from '../referrer'
import { AUDIENCE } from './useRecord'

/** How long a new contact stays marked, in ms. */
const MARKED = 4000

/** The user's contacts. On the way back from a contact, `sought` restores the list; one that was `added` comes into view. */
export function ContactListCtrl(sought?: string, added?: string) {
  const contacts = useContacts(sought)
  void contacts.load().then(() => (added ? mark(added) : undefined))

  const markedId = ref<number>()
  let timer: ReturnType<typeof setTimeout> | undefined
  // The second argument keeps Vue from warning when the controller is made outside a scope.
  onScopeDispose(() => clearTimeout(timer), true)

  async function mark(email: string) {
    let contact = await contacts.drawUntil(email)
    // The search may hide the new contact. In that case it is cleared and the list is drawn once
    // more; if the contact still isn't found, nothing is marked.
    if (!contact && contacts.term.value) {
      contacts.term.value = ''
      contact = await contacts.drawUntil(email)
    }
    markedId.value = contact?.id
    timer = setTimeout(() => (markedId.value = undefined), MARKED)
  }

  const open = (contact?: Pick<EmailContact, 'id' | 'uuid'>) =>
    go('main.eCommunication.contact', {
      contact,
      ...pushReferrerStack({ term: contacts.term.value }, 'main.eCommunication.collections.contacts'),
    })
  // Takes no arguments, so that a click event can't be mistaken for a contact.
  const addContact = () => open()
  const editContact = ({ id, uuid }: EmailContact) => open({ id, uuid })

  const selecting = ref(false)
  const ticks = useTicks<EmailContact>()
  /** Contacts that a search hides aren't deleted. */
  const selected = computed(() => contacts.entries.value.filter(ticks.has))

  function toggleSelectionMode() {
    selecting.value = !selecting.value
    // Ticks are dropped on the way in and on the way out, so an old selection can't come back.
    ticks.clear()
  }

  async function confirmContactDelete() {
    const { deleteModal: texts, elsewhere, feedback } = langDoc.eCommunication.contact
    // Kept from before the question, so the number in the title, the comparison and the deletion
    // refer to the same contacts even if the list changes meanwhile.
    const known = selected.value
    const ids = known.map(({ id }) => id)
    const title = `${texts['title:delete']} ${ids.length} ${texts.contacts}`
    const sure = await confirmAlert(title, texts.body, noOrYes(texts.cancel, texts['delete:btn'], 'button-danger'))
    if (!sure) return
    const chosen = {
      name: AUDIENCE,
      read: async () => (await getContactsByIds(ids))?.result,
      // Each chosen contact must still exist with the details the user saw. Other differences in
      // the answer don't matter.
      isSame: (now: EmailContact[]) =>
        known.every(contact => now.some(one => one.id === contact.id && contains(one, detailsOf(contact)))),
    }
    if (!(await mayGoOn(chosen, { texts: { changed: elsewhere.some }, show: () => contacts.load() }))) return
    const answer = await whileLoading(() => archiveMultipleContacts(ids))
    // With no answer or a refusal, selection mode and its ticks stay, so the user can try again.
    // Only a success ends the mode and reloads the list.
    if (!answer) return
    if (!answer.success) return showAlert(feedback.delete.failed)
    toggleSelectionMode()
    await contacts.load()
  }

  function showAll() {
    contacts.term.value = ''
    void contacts.load()
  }

  return {
    contacts,
    markedId,
    addContact,
    editContact,
    showAll,
    selection: { selecting, ticks, selected, toggleSelectionMode, confirmContactDelete },
  }
}
