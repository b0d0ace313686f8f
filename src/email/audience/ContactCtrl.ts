import { ref } from 'vue'
import { notTwice } from '@/platform/notTwice'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { user } from '@/session/UserData'
import { useLoaded } from '@/ui/lists/useLoaded'
import { showToast } from '@/ui/messages/toasts'
import { detailsOf, missingFields, type RequiredField } from '../contactFields'
import { archiveContact, getContact, getContactSegments, manageContact } from '../ECommunicationData'
import { useForm } from '../page/useForm'
import { useSegments } from '../recipients/useSegments'
import { useTicks } from '../recipients/useTicks'
import type { EmailContact, MailingList } from '../records'
import { popReferrerStack, type Referrers } from '../referrer'
import { confirmDeletion } from './confirmDeletion'

export type KnownContact = Pick<EmailContact, 'id' | 'uuid'>

export interface ContactProblem {
  field: RequiredField
  text: string
}

const ADDRESS = /^[^\s@]+@[^\s@]+\.[^\s@]+$/

/** Edits a contact and its mailing lists; without `known`, it adds one. */
export function ContactCtrl(
  known?: KnownContact | null,
  referrer?: Referrers | null,
  leave = (): unknown => popReferrerStack(referrer, 'main.eCommunication.collections.contacts'),
) {
  const form = ref({ ...detailsOf({}), active: true })
  const lists = useSegments()
  const ticks = useTicks<MailingList>()
  const listIds = () => ticks.all.value.map(({ id }) => id)
  const { isUnsaved, noteSaved, finish } = useForm(() => [form.value, listIds().sort()], leave)
  const isAddNew = ref(!known)

  /** The form waits for all of it: saving less would replace what the server has. */
  const saved = useLoaded(async () => {
    void lists.load()
    if (!known) return true
    const [contact, holding] = await Promise.all([
      getContact(known.id, known.uuid),
      getContactSegments(known.id, known.uuid),
    ])
    if (contact === undefined || !holding?.result) return undefined
    isAddNew.value = !contact
    if (contact) form.value = { ...detailsOf(contact), active: contact.status === 1 }
    ticks.add(holding.result)
    noteSaved()
    return true
  })
  void saved.load()

  const problem = ref<ContactProblem>()
  /** Counts the contacts that "Save & Add More" has added. */
  const added = ref(0)

  function findProblem(): ContactProblem | undefined {
    const { cannotAddSystemEmail, feedback } = langDoc.eCommunication.contact
    const { email } = form.value
    const [missing] = missingFields(form.value)
    if (missing) return { field: missing, text: feedback.invalidInput }
    if (!ADDRESS.test(email)) return { field: 'email', text: feedback.invalidEmail }
    if (email === user.settings.profile?.email) return { field: 'email', text: cannotAddSystemEmail }
    return undefined
  }

  const save = notTwice(async (addAnother = false) => {
    problem.value = findProblem()
    if (problem.value) return
    const contact = { ...form.value, segments: listIds() }
    const answer = await whileLoading(() => manageContact(contact, isAddNew.value ? undefined : known!))
    if (!answer) return
    const { insert, update } = langDoc.eCommunication.contact.feedback
    const texts = isAddNew.value ? insert : update
    if (answer.duplicateOwn) problem.value = { field: 'email', text: texts.duplicatedEmail }
    else if (answer.duplicateOther) problem.value = { field: 'email', text: texts.beingUsedByOther }
    else if (!answer.success) return showAlert(texts.failed)
    if (problem.value) return

    showToast(texts.success, { kind: 'success' })
    if (!addAnother) return finish()
    Object.assign(form.value, detailsOf({}))
    noteSaved()
    added.value++
  })

  const deleteContact = notTwice(async () => {
    const { action, delete: question, feedback } = langDoc.eCommunication.contact
    const texts = { title: action.deleteContact, question: question.confirm, feedback: feedback.delete }
    if (await confirmDeletion(texts, () => archiveContact(known!))) await finish()
  })

  return { form, problem, added, saved, isAddNew, isUnsaved, lists, ticks, save, deleteContact, leave }
}
