import { ref } from 'vue'
import { notTwice } from '@/platform/notTwice'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { user } from '@/session/UserData'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { showToast } from '@/ui/messages/toasts'
import { archiveContact, getContact, getContactSegments, manageContact } from '../ECommunicationData'
import { useSegments } from '../recipients/useSegments'
import { useTicks } from '../recipients/useTicks'
import type { EmailContact, MailingList } from '../records'
import { popReferrerStack, type Referrers } from '../referrer'
import { useEditor } from './useEditor'

export type KnownContact = Pick<EmailContact, 'id' | 'uuid'>

export const requiredFields = ['firstname', 'lastname', 'email'] as const
export interface ContactProblem {
  field: (typeof requiredFields)[number]
  text: string
}

const nobody = () => ({ title: '', firstname: '', lastname: '', email: '' })
const ADDRESS = /^[^\s@]+@[^\s@]+\.[^\s@]+$/

/** Adds somebody to the person's contacts, or changes what is known of them and which lists they are on. */
export function ContactCtrl(
  known?: KnownContact | null,
  referrer?: Referrers | null,
  leave = (): unknown => popReferrerStack(referrer, 'main.eCommunication.collections.contacts'),
) {
  const form = ref({ ...nobody(), active: true })
  const ticks = useTicks<MailingList>()
  const isAddNew = ref(!known)

  const listIds = () => ticks.all.value.map(({ id }) => id)
  const { isUnsaved, noteSaved, leaveWith, remove } = useEditor(() => [form.value, listIds().sort()], leave)

  const lists = useSegments()

  /** What is known so far has to be there before it may be saved again: it would be replaced by less. */
  const saved = useLoadedList(async () => {
    void lists.load()
    if (!known) return true
    const [record, holding] = await Promise.all([
      getContact(known.id, known.uuid),
      getContactSegments(known.id, known.uuid),
    ])
    if (record === undefined || !holding?.result) return false
    isAddNew.value = !record
    if (record) {
      const { title, firstname, lastname, email, status } = record
      form.value = { title, firstname, lastname, email, active: status === 1 }
    }
    ticks.add(holding.result)
    noteSaved()
    return true
  })
  void saved.load()

  const problem = ref<ContactProblem>()
  /** How many have been added one after the other. */
  const added = ref(0)

  function findProblem(): ContactProblem | undefined {
    const { cannotAddSystemEmail, feedback } = langDoc.eCommunication.contact
    const { email } = form.value
    const empty = requiredFields.find(field => !form.value[field])
    if (empty) return { field: empty, text: feedback.invalidInput }
    if (!ADDRESS.test(email)) return { field: 'email', text: feedback.invalidEmail }
    if (email === user.settings.profile?.email) return { field: 'email', text: cannotAddSystemEmail }
    return undefined
  }

  const save = notTwice(async (addAnother = false) => {
    problem.value = findProblem()
    if (problem.value) return
    const asked = { ...form.value, segments: listIds() }
    const answer = await whileLoading(() => manageContact(asked, isAddNew.value ? undefined : known!))
    if (!answer) return
    const { insert, update } = langDoc.eCommunication.contact.feedback
    const texts = isAddNew.value ? insert : update
    if (answer.duplicateOwn) problem.value = { field: 'email', text: texts.duplicatedEmail }
    else if (answer.duplicateOther) problem.value = { field: 'email', text: texts.beingUsedByOther }
    else if (!answer.success) return showAlert(texts.failed)
    if (problem.value) return

    if (!addAnother) return leaveWith(texts.success)
    showToast(texts.success, { kind: 'success' })
    Object.assign(form.value, nobody())
    noteSaved()
    added.value++
  })

  const deleteContact = () => {
    const texts = langDoc.eCommunication.contact
    return remove(texts.action.deleteContact, texts, () => archiveContact(known!))
  }

  return { form, problem, added, saved, isAddNew, isUnsaved, lists, ticks, save, deleteContact, leave }
}
