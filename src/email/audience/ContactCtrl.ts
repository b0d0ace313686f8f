import { ref } from 'vue'
import { notTwice } from '@/platform/notTwice'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { mayGoOn } from '@/session/meanwhile'
import { user } from '@/session/UserData'
import { useLoaded } from '@/ui/lists/useLoaded'
import { showToast } from '@/ui/messages/toasts'
import { isSameContent, withChangedFields, withChangedIds } from '../comparing'
import { detailsOf, missingFields, type RequiredField } from '../contactFields'
import { archiveContact, getContact, getContactSegments, manageContact, type KnownContact } from '../ECommunicationData'
import { useForm } from '../page/useForm'
import { useSegments } from '../recipients/useSegments'
import { useTicks } from '../recipients/useTicks'
import { popReferrerStack, type Referrers } from '../referrer'
import { confirmDeletion } from './confirmDeletion'
import { findContact } from './findAdded'
import { useAddOnce } from './useAddOnce'

export interface ContactProblem {
  field: RequiredField | 'active'
  text: string
}

const ADDRESS = /^[^\s@]+@[^\s@]+\.[^\s@]+$/

/** Null: the server has no such contact; nothing: it can't be asked. */
async function load({ id, uuid }: KnownContact) {
  const [contact, holding] = await Promise.all([getContact(id, uuid), getContactSegments(id, uuid)])
  if (contact === undefined || !holding?.result) return undefined
  return contact && { contact, lists: holding.result }
}
type Loaded = NonNullable<Awaited<ReturnType<typeof load>>>

const contentOf = ({ contact, lists }: Loaded) => ({
  form: { ...detailsOf(contact), active: contact.status === 1 },
  lists: lists.map(({ id }) => id).sort(),
})

/** Edits a contact and its mailing lists; without `known`, it adds one. */
export function ContactCtrl(
  known?: KnownContact | null,
  referrer?: Referrers | null,
  leaveWith = (added?: string): unknown =>
    popReferrerStack(referrer, 'main.eCommunication.collections.contacts', { added }),
) {
  /** The address of the latest contact that this form has saved: the list shows it. */
  let latest: string | undefined
  const leave = () => leaveWith(latest)

  const form = ref({ ...detailsOf({}), active: true })
  const lists = useSegments()
  const ticks = useTicks<{ id: number }>()
  const listIds = () => ticks.all.value.map(({ id }) => id).sort()
  /** What the form held when the contact was loaded. */
  let before = { form: form.value, lists: listIds() }
  const { addOnce, forget } = useAddOnce('new contact', findContact, manageContact)
  const { left, isUnsaved, noteSaved, settle, finish } = useForm(
    `contact ${known?.id ?? ''}`,
    () => ({ form: form.value, lists: listIds(), before }),
    leave,
  )
  const isAddNew = ref(!known)

  /** The form waits for all of it: saving less would replace what the server has. */
  const saved = useLoaded(async () => {
    void lists.load()
    const found = known ? await load(known) : null
    if (found === undefined) return undefined
    isAddNew.value = !found
    if (found) show(found)
    if (left) bringBack(left)
    else if (!known) forget()
    return true
  })
  void saved.load()

  function show(found: Loaded) {
    before = contentOf(found)
    form.value = { ...before.form }
    ticks.replace(found.lists)
    noteSaved()
  }

  function bringBack(entries: NonNullable<typeof left>) {
    form.value = entries.form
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

  /** People who have opted out stay inactive, whatever the user saves. */
  async function staysInactive(): Promise<boolean> {
    const now = await whileLoading(() => load(known!))
    if (!now || now.contact.status === 1) return false
    show(now)
    problem.value = { field: 'active', text: langDoc.eCommunication.contact.feedback.optedOut }
    return true
  }

  /** Answers the contact as the server has it, if it may be changed or deleted; see `mayGoOn`. */
  const findCurrent = (isSame: (now: Loaded) => boolean, showNow: (now: Loaded | null) => unknown) =>
    mayGoOn({ read: () => load(known!), isSame }, { texts: langDoc.eCommunication.contact.elsewhere, show: showNow })

  /** Changes only what the user has changed: another page or an import may have changed the rest. */
  async function change() {
    // If the contact is gone, the entries stay, so that the user can add it again.
    const now = await findCurrent(
      () => true,
      () => (isAddNew.value = true),
    )
    if (!now) return undefined
    const wanted = {
      form: withChangedFields(contentOf(now).form, before.form, form.value),
      lists: withChangedIds(now.lists, before.lists, listIds()).sort(),
    }
    return manageContact({ ...wanted.form, segments: wanted.lists }, known!, async () => {
      const saved = await load(known!)
      return !!saved && isSameContent(contentOf(saved), wanted)
    })
  }

  const save = notTwice(async (addAnother = false) => {
    problem.value = findProblem()
    if (problem.value) return
    const isNew = isAddNew.value
    const answer = await whileLoading(() => (isNew ? addOnce({ ...form.value, segments: listIds() }) : change()))
    if (!answer) return
    const { insert, update } = langDoc.eCommunication.contact.feedback
    const texts = isNew ? insert : update
    if (answer.duplicateOwn) problem.value = { field: 'email', text: texts.duplicatedEmail }
    else if (answer.duplicateOther) problem.value = { field: 'email', text: texts.beingUsedByOther }
    else if (!answer.success) return showAlert(texts.failed)
    if (problem.value || (!isNew && form.value.active && (await staysInactive()))) return

    latest = form.value.email
    showToast(texts.success, { kind: 'success' })
    if (!addAnother) return finish()
    Object.assign(form.value, detailsOf({}))
    noteSaved()
    added.value++
  })

  async function deleteContact() {
    const { action, delete: question, feedback } = langDoc.eCommunication.contact
    const texts = { title: action.deleteContact, question: question.confirm, feedback: feedback.delete }
    const mayDelete = () =>
      findCurrent(
        now => isSameContent(contentOf(now), before),
        now => (now ? show(now) : finish()),
      )
    if (await confirmDeletion(texts, async () => (await mayDelete()) && archiveContact(known!))) await finish()
  }

  return { form, problem, added, saved, isAddNew, isUnsaved, settle, lists, ticks, save, deleteContact, leave }
}
