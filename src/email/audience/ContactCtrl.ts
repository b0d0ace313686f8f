import { ref } from 'vue'
import { notTwice } from '@/platform/notTwice'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { user } from '@/session/UserData'
import { useLoadedList } from '@/ui/lists/LoadedList'
import { showToast } from '@/ui/messages/toasts'
import { archiveContact, getContact, getContactSegments, manageContact } from '../ECommunicationData'
import { useSegments } from '../recipients/useSegments'
import { useTicks } from '../recipients/useTicks'
import type { EmailContact, MailingList } from '../records'
import { popReferrerStack, type Referrers } from '../referrer'

export type KnownContact = Pick<EmailContact, 'id' | 'uuid'>

const nobody = () => ({ title: '', firstname: '', lastname: '', email: '' })
const ADDRESS = /^[^\s@]+@[^\s@]+\.[^\s@]+$/

/** Adds somebody to the person's contacts, or changes what is known of them and which lists they are on. */
export function ContactCtrl(known?: KnownContact | null, referrer?: Referrers | null) {
  const form = ref({ ...nobody(), active: true })
  const ticks = useTicks<MailingList>()
  const isAddNew = ref(!known)

  const written = () => JSON.stringify([form.value, ticks.all.value.map(({ id }) => id).sort()])
  let before = written()
  const isUnsaved = () => written() !== before

  const lists = useSegments()
  void lists.load()

  /** What is known so far has to be there before it may be saved again: it would be replaced by less. */
  const saved = useLoadedList(async () => {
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
    before = written()
    return true
  })
  void saved.load()

  const problem = ref<{ field: 'firstname' | 'lastname' | 'email'; text: string }>()

  function findProblem(): typeof problem.value {
    const { cannotAddSystemEmail, feedback } = langDoc.eCommunication.contact
    const { email } = form.value
    const empty = (['firstname', 'lastname', 'email'] as const).find(field => !form.value[field])
    if (empty) return { field: empty, text: feedback.invalidInput }
    if (!ADDRESS.test(email)) return { field: 'email', text: feedback.invalidEmail }
    if (email === user.settings.profile?.email) return { field: 'email', text: cannotAddSystemEmail }
    return undefined
  }

  const leave = () => popReferrerStack(referrer, 'main.eCommunication.collections.contacts')

  const save = notTwice(async (addAnother = false) => {
    problem.value = findProblem()
    if (problem.value) return
    const segments = ticks.all.value.map(({ id }) => id)
    const answer = await whileLoading(() =>
      manageContact({ ...form.value, segments }, isAddNew.value ? undefined : known!),
    )
    if (!answer) return
    const { insert, update } = langDoc.eCommunication.contact.feedback
    const texts = isAddNew.value ? insert : update
    if (answer.duplicateOwn) problem.value = { field: 'email', text: texts.duplicatedEmail }
    else if (answer.duplicateOther) problem.value = { field: 'email', text: texts.beingUsedByOther }
    else if (!answer.success) return showAlert(texts.failed)
    if (problem.value) return

    showToast(texts.success, { kind: 'success' })
    if (addAnother) Object.assign(form.value, nobody())
    before = written()
    if (!addAnother) await leave()
  })

  const deleteContact = notTwice(async () => {
    const { action, delete: texts, feedback } = langDoc.eCommunication.contact
    const answers = noOrYes(action.cancel, action.yes, 'button-danger')
    if (!(await confirmAlert(action.deleteContact, texts.confirm, answers))) return
    const answer = await whileLoading(() => archiveContact(known!))
    if (!answer) return
    if (!answer.success) return showAlert(feedback.delete.failed)
    showToast(feedback.delete.success, { kind: 'success' })
    before = written()
    await leave()
  })

  return { form, problem, saved, isAddNew, isUnsaved, lists, ticks, save, deleteContact, leave }
}
