import { ref, watch } from 'vue'
import { notTwice } from '@/platform/notTwice'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { user } from '@/session/UserData'
import { useLoaded } from '@/ui/lists/useLoaded'
import { showToast } from '@/ui/messages/toasts'
import { withChangedFields, withChangedIds } from '../comparing'
import { detailsOf, missingFields, type RequiredField } from '../contactFields'
import { archiveContact, getContact, getContactSegments, manageContact, type KnownContact } from '../ECommunicationData'
import { useForm } from '../page/useForm'
import type { EmailContact } from '../records'
import { useSegments } from '../recipients/useSegments'
import { useTicks } from '../recipients/useTicks'
import { popReferrerStack, type Referrers } from '../referrer'
import { confirmDeletion } from './confirmDeletion'
import { findContact } from './findSaved'
import { useSaveOnce } from './useSaveOnce'

export interface ContactProblem {
  field: RequiredField | 'active'
  text: string
}

const ADDRESS = /^[^\s@]+@[^\s@]+\.[^\s@]+$/

const formOf = (contact: EmailContact) => ({ ...detailsOf(contact), active: contact.status === 1 })

/** What the server has. Undefined: it can't be asked. */
async function load({ id, uuid }: KnownContact) {
  const [contact, holding] = await Promise.all([getContact(id, uuid), getContactSegments(id, uuid)])
  return contact === undefined || !holding?.result ? undefined : { contact, lists: holding.result }
}

/** Edits a contact and its mailing lists; without `known`, it adds one. */
export function ContactCtrl(
  known?: KnownContact | null,
  referrer?: Referrers | null,
  leaveWith = (added?: string): unknown =>
    popReferrerStack(referrer, 'main.eCommunication.collections.contacts', { added }),
) {
  /** The address of the latest contact that this form has added: the list shows it. */
  let latest: string | undefined
  const leave = () => leaveWith(latest)

  const form = ref({ ...detailsOf({}), active: true })
  const lists = useSegments()
  const ticks = useTicks<{ id: number }>()
  const listIds = () => ticks.all.value.map(({ id }) => id).sort()
  /** What the form held when the contact was loaded. */
  let before = { form: form.value, lists: listIds() }
  const { lost, saveOnce } = useSaveOnce(findContact, manageContact)
  const { left, isUnsaved, noteSaved, settle, finish } = useForm(
    `contact ${known?.id ?? ''}`,
    () => ({ form: form.value, lists: listIds(), before, lost: lost.value }),
    leave,
  )
  const isAddNew = ref(!known)
  /** The address whose owner wants no e-mails. */
  let unwanted: string | undefined

  /** The form waits for all of it: saving less would replace what the server has. */
  const saved = useLoaded(async () => {
    void lists.load()
    if (known && !(await show(known))) return undefined
    if (left) bringBack(left)
    return true
  })
  void saved.load()

  async function show(target: KnownContact) {
    const answer = await load(target)
    if (!answer) return false
    const { contact, lists: holding } = answer
    isAddNew.value = !contact
    if (contact) form.value = formOf(contact)
    if (contact?.optedOut) unwanted = contact.email
    ticks.add(holding)
    before = { form: { ...form.value }, lists: listIds() }
    noteSaved()
    return true
  }

  function bringBack(entries: NonNullable<typeof left>) {
    form.value = entries.form
    lost.value = entries.lost
    before = entries.before
    ticks.replace(entries.lists.map(id => ({ id })))
  }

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

  function refuseActive() {
    form.value.active = false
    problem.value = { field: 'active', text: langDoc.eCommunication.contact.feedback.optedOut }
  }
  watch(
    () => form.value.active,
    on => on && form.value.email === unwanted && refuseActive(),
    // The switch only goes back if it has been drawn as on.
    { flush: 'post' },
  )

  const save = notTwice(async (addAnother = false) => {
    problem.value = findProblem()
    if (problem.value) return
    const answer = await whileLoading(async () => {
      if (isAddNew.value) return saveOnce({ ...form.value, segments: listIds() })
      const now = await load(known!)
      if (!now) return undefined
      const details = withChangedFields(now.contact ? formOf(now.contact) : before.form, before.form, form.value)
      return saveOnce({ ...details, segments: withChangedIds(now.lists, before.lists, listIds()) }, known!)
    })
    if (!answer) return
    const { insert, optedOut, update } = langDoc.eCommunication.contact.feedback
    const texts = isAddNew.value ? insert : update
    if (answer.duplicateOwn) problem.value = { field: 'email', text: texts.duplicatedEmail }
    else if (answer.duplicateOther) problem.value = { field: 'email', text: texts.beingUsedByOther }
    else if (!answer.success && answer.optedOut) refuseActive()
    else if (!answer.success) return showAlert(texts.failed)
    if (problem.value) return

    if (isAddNew.value) latest = form.value.email
    if (answer.optedOut) showToast(`${texts.success} ${optedOut}`, { kind: 'info' })
    else showToast(texts.success, { kind: 'success' })
    if (!addAnother) return finish()
    Object.assign(form.value, detailsOf({}))
    noteSaved()
    added.value++
  })

  async function deleteContact() {
    const { action, delete: question, feedback } = langDoc.eCommunication.contact
    const texts = { title: action.deleteContact, question: question.confirm, feedback: feedback.delete }
    if (await confirmDeletion(texts, () => archiveContact(known!))) await finish()
  }

  return { form, problem, added, saved, isAddNew, isUnsaved, settle, lists, ticks, save, deleteContact, leave }
}
