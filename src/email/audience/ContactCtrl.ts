/*
 * Holds the form for one contact, with ticks for its mailing lists. useRecord gets the functions
 * that read, show, compare and save it; the form and the ticks are joined in `entries` and taken
 * apart again in `show`. Saving checks the fields first, then sends, and then turns the server's
 * answer into a problem at a field, an alert or a success. After a success the user leaves or goes
 * on with an empty form.
 */
import { ref } from 'vue'
import { notTwice } from '@/platform/notTwice'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { user } from '@/session/UserData'
import { showToast } from '@/ui/messages/toasts'
import { sortedIds } from '../comparing'
import { detailsOf, missingFields, type RequiredField } from '../contactFields'
import {
  archiveContact,
  getContact,
  getContactSegments,
  manageContact,
  type ContactForm,
  type KnownContact,
} from '../ECommunicationData'
import { useSegments } from '../recipients/useSegments'
import { useTicks } from '../recipients/useTicks'
import { popReferrerStack, type Referrers } from '../referrer'
import { findContact } from './findAdded'
import { useRecord } from './useRecord'

export interface ContactProblem {
  field: RequiredField | 'active'
  text: string
}

const ADDRESS = /^[^\s@]+@[^\s@]+\.[^\s@]+$/

/** Null: the server has no such contact; nothing: it can't be asked. */
async function read({ id, uuid }: KnownContact): Promise<ContactForm | null | undefined> {
  // Both answers are needed. Without the contact's lists the form would show no ticks, and saving
  // it could take the contact off its lists, so a missing holding makes the whole read fail.
  const [contact, holding] = await Promise.all([getContact(id, uuid), getContactSegments(id, uuid)])
  if (!contact) return contact
  return holding?.result && { ...detailsOf(contact), active: contact.status === 1, segments: sortedIds(holding.result) }
}

/** Edits a contact and its mailing lists; without `known`, it adds one. */
export function ContactCtrl(
  known?: KnownContact | null,
  referrer?: Referrers | null,
  leaveWith = (added?: string): unknown =>
    popReferrerStack(referrer, 'main.eCommunication.collections.contacts', added ? { added, scrollTop: 0 } : {}),
) {
  /** The list shows the contact that was saved last. */
  let savedAddress: string | undefined
  const leave = () => leaveWith(savedAddress)

  const form = ref({ ...detailsOf({}), active: true })
  const lists = useSegments()
  void lists.load()
  const ticks = useTicks<{ id: number }>()
  const { saved, isAddNew, isUnsaved, noteSaved, settle, finish, showSaved, send, removeIfSure } = useRecord({
    kind: 'contact',
    known,
    read,
    find: findContact,
    save: manageContact,
    remove: archiveContact,
    // The ids are sorted, as in `read`, so the order in which lists were ticked doesn't count as a
    // change.
    entries: (): ContactForm => ({ ...form.value, segments: sortedIds(ticks.all.value) }),
    show({ segments, ...entries }) {
      form.value = entries
      // A tick needs no more than an id, so lists can be ticked before their names have loaded.
      ticks.replace(segments.map(id => ({ id })))
      return true
    },
    leave,
  })

  const problem = ref<ContactProblem>()
  /** Counts the contacts that "Save & Add More" has added. */
  const added = ref(0)

  // Reports one problem at a time: first an empty required field, then a malformed address, then
  // the user's own address. None of these needs the server.
  function findProblem(): ContactProblem | undefined {
    const { cannotAddSystemEmail, feedback } = langDoc.eCommunication.contact
    const { email } = form.value
    const [missing] = missingFields(form.value)
    if (missing) return { field: missing, text: feedback.invalidInput }
    if (!ADDRESS.test(email)) return { field: 'email', text: feedback.invalidEmail }
    if (email === user.settings.profile?.email) return { field: 'email', text: cannotAddSystemEmail }
    return undefined
  }

  /** People who have opted out stay inactive, whatever the user saves. */
  async function staysInactive(): Promise<boolean> {
    // Asks the server what it has really stored. If it can't be asked or the contact is active,
    // the save counts as a plain success.
    const now = await whileLoading(() => read(known!))
    if (!now || now.active) return false
    await showSaved(now)
    problem.value = { field: 'active', text: langDoc.eCommunication.contact.feedback.optedOut }
    return true
  }

  const save = notTwice(async (addAnother = false) => {
    problem.value = findProblem()
    if (problem.value) return
    // Noted before sending, so that the texts and the opt-out check below go by what the user set
    // out to do.
    const isNew = isAddNew.value
    const answer = await send()
    if (!answer) return
    const { insert, update } = langDoc.eCommunication.contact.feedback
    const texts = isNew ? insert : update
    if (answer.duplicateOwn) problem.value = { field: 'email', text: texts.duplicatedEmail }
    else if (answer.duplicateOther) problem.value = { field: 'email', text: texts.beingUsedByOther }
    else if (!answer.success) return showAlert(texts.failed)
    // A taken address stops here with the form left as it is. Opting out is checked just for
    // existing contacts that the user wants active.
    if (problem.value || (!isNew && form.value.active && (await staysInactive()))) return

    // Has to come before finish, because leaving passes this address on to the list.
    savedAddress = form.value.email
    showToast(texts.success, { kind: 'success' })
    if (!addAnother) return finish()
    // Clears the personal details but not the ticks, so the next contact goes into the same lists.
    // noteSaved must follow, or the emptied form would count as unsaved.
    Object.assign(form.value, detailsOf({}))
    noteSaved()
    added.value++
    void lists.load()
  })

  function deleteContact() {
    const { action, delete: question } = langDoc.eCommunication.contact
    return removeIfSure(action.deleteContact, question.confirm)
  }

  return { form, problem, added, saved, isAddNew, isUnsaved, settle, lists, ticks, save, deleteContact, leave }
}
