/*
 * Lists the user's contacts, adds one from a typed link or name, and deletes one after a question.
 * The `contacts` ref is the shared state: the loader fills it, and adding and deleting replace it
 * with a new array. When the plug-in opened the page, the first successful load goes straight on
 * to its newest contact or to composing.
 */
import { ref } from 'vue'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { go, notePage } from '@/session/navigation'
import { root } from '@/session/root'
import { useUnsavedText } from '@/session/unsaved'
import { fillText } from '@/texts/fillText'
import { takeText } from '@/ui/fields/takeText'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { contactName } from './contactName'
import { deleteContact, findContact, getContacts } from './EngageService'
import type { EngageContact } from './records'

/** The contacts that the user finds articles for. The plug-in opens this page, which then leads on. */
export function EngageCtrl() {
  const { isPlugin, isPluginCompose } = root
  // Read and cleared in one go, so that coming back to this page later doesn't jump ahead again.
  Object.assign(root, { isPlugin: false, isPluginCompose: false })

  const contacts = ref<EngageContact[]>([])
  const isHere = notePage()
  const list = useLoadedList(
    async () => {
      const found = await getContacts(isPluginCompose)
      if (found && isPlugin && isHere()) await followPlugin(found.at(-1))
      if (found) contacts.value = found
      // An empty array still counts as loaded; a missing answer counts as failed and leaves
      // `contacts` as it was.
      return !!found
    },
    () => contacts.value,
  )

  /** The last entry of the list is what the plug-in just sent. */
  function followPlugin(last: EngageContact | undefined) {
    if (!last) return
    if (!isPluginCompose) return loadContact({ ...last, loadFromAppAdd: true })
    // Composing is the last step for the plug-in, and resets these flags when it ends.
    Object.assign(root, { urlIntent: last.source, isPlugin: true, isPluginCompose })
    return go('main.compose', {}, true)
  }

  const { text: contactLink } = useUnsavedText('new contact')

  async function addContact() {
    const link = contactLink.value.trim()
    if (!link) return
    // Compares the exact text. Another spelling of a listed contact gets past this, and the
    // server's `errMsg` answers it.
    if (contacts.value.some(({ source }) => source === link)) return showAlert(langDoc.engage.inList)
    await takeText(contactLink, async () => {
      const found = await whileLoading(() => findContact(link))
      if (!found) return false
      if ('errMsg' in found) {
        // The contact may have been added in another tab.
        void list.load()
        void showAlert(found.errMsg)
        return false
      }
      const added: EngageContact = { ...found, loadFromAppAdd: true }
      // Dropping the same `_id` first keeps a contact from being listed twice.
      contacts.value = [...contacts.value.filter(({ _id }) => _id !== added._id), added]
      await loadContact(added)
      return true
    })
  }

  const loadContact = (contact: EngageContact) => go('main.contact', { contact }, true)
  const loadHistory = (contact: EngageContact) => go('main.contactShare', { contact }, true)

  async function remove({ _id, source }: EngageContact) {
    const { deleteContact: title, deleteContactQuestion } = langDoc.engage
    const question = fillText(deleteContactQuestion, { '[contact]': contactName(source) })
    if (!(await confirmAlert(title, question, noOrYes(langDoc.controller.btnCancel, title, 'button-danger')))) return
    // Filters the list as it is after the answer, so two deletions at once don't undo each other.
    if (await deleteContact(_id)) contacts.value = contacts.value.filter(other => other._id !== _id)
  }

  return { list, contactLink, addContact, loadContact, loadHistory, deleteContact: remove }
}
