import { ref, watch } from 'vue'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { mayGoOn } from '@/session/meanwhile'
import { useLoaded } from '@/ui/lists/useLoaded'
import { showToast } from '@/ui/messages/toasts'
import { isSameContent, withChangedFields, withChangedIds } from '../comparing'
import {
  deleteSegment,
  getContacts,
  getContactsByIds,
  getSegment,
  getSegmentSelected,
  manageSegment,
  type KnownSegment,
} from '../ECommunicationData'
import { useForm } from '../page/useForm'
import { popReferrerStack, type Referrers } from '../referrer'
import { confirmDeletion } from './confirmDeletion'
import { findSegment } from './findAdded'
import { lostEmails } from './lostEmails'
import { useAddOnce } from './useAddOnce'
import { useMembers } from './useMembers'

/** Null: the server has no such list; nothing: it can't be asked. */
async function load({ alias }: KnownSegment) {
  const [list, selected] = await Promise.all([getSegment(alias), getSegmentSelected(alias)])
  if (list === undefined || !selected?.result) return undefined
  return list && { list, members: selected.result }
}
type Loaded = NonNullable<Awaited<ReturnType<typeof load>>>

const contentOf = ({ list: { description, isPublished, name }, members }: Loaded) => ({
  form: { name, description, isPublished },
  members: members.map(({ id }) => id).sort(),
})

/** Edits a mailing list and its members; without `known`, it adds one. */
export function SegmentCtrl(known?: KnownSegment | null, referrer?: Referrers | null) {
  const name = String(known?.id ?? '')
  const form = ref({ name: '', description: '', isPublished: true })
  const members = useMembers(name)
  /** What the form held when the list was loaded. */
  let before = { form: form.value, members: members.ids() }
  const contactsTotal = ref(0)
  const isAddNew = ref(!known)

  const leave = () => popReferrerStack(referrer, 'main.eCommunication.collections.segments')
  const { addOnce, forget } = useAddOnce('new list', findSegment, manageSegment)
  const { left, isUnsaved, noteSaved, settle, finish, leaveBecause } = useForm(
    `list ${name}`,
    () => ({ form: form.value, members: members.ids(), before }),
    leave,
  )

  /** The form waits for all of it: saving fewer members would replace those whom the server has. */
  const saved = useLoaded(async () => {
    void getContacts({ page: 1 }).then(contacts => (contactsTotal.value = contacts?.total ?? 0))
    if (known) {
      const found = await load(known)
      if (found === null) await leaveBecause(langDoc.eCommunication.segment.feedback.invalidSegment)
      if (!found) return undefined
      show(found)
    }
    if (left) return bringBack(left)
    if (!known) forget()
    return true
  })
  void saved.load()

  function show(found: Loaded) {
    before = contentOf(found)
    form.value = { ...before.form }
    members.replace(found.members)
    noteSaved()
  }

  async function bringBack(entries: NonNullable<typeof left>) {
    const chosen = entries.members.length ? await getContactsByIds(entries.members) : { result: [] }
    if (!chosen?.result) return false
    form.value = entries.form
    before = entries.before
    members.replace(chosen.result)
    return true
  }

  const problem = ref<{ at: 'name' | 'members'; text: string }>()
  watch(members.all, () => (problem.value = undefined), { flush: 'sync' })

  function findProblem(): typeof problem.value {
    const { cannotAddSystemEmailInList, feedback } = langDoc.eCommunication.segment
    if (!form.value.name) return { at: 'name', text: feedback.invalidInput }
    if (!members.all.value.length) return { at: 'members', text: feedback.emptySelection }
    return members.removeSelf() ? undefined : { at: 'members', text: cannotAddSystemEmailInList }
  }

  /** Answers the list as the server has it, if it may be changed or deleted; see `mayGoOn`. */
  const findCurrent = (isSame: (now: Loaded) => boolean, showNow: (now: Loaded | null) => unknown) =>
    mayGoOn({ read: () => load(known!), isSame }, { texts: langDoc.eCommunication.segment.elsewhere, show: showNow })

  /** Changes only what the user has changed: another page or an import may have changed the rest. */
  async function change() {
    // If the list is gone, the entries stay, so that the user can add it again.
    const now = await findCurrent(
      () => true,
      () => (isAddNew.value = true),
    )
    if (!now) return undefined
    const wanted = {
      form: withChangedFields(contentOf(now).form, before.form, form.value),
      members: withChangedIds(now.members, before.members, members.ids()).sort(),
    }
    return manageSegment({ ...wanted.form, members: wanted.members }, known!, async () => {
      const saved = await load(known!)
      return !!saved && isSameContent(contentOf(saved), wanted)
    })
  }

  async function save() {
    problem.value = findProblem()
    const isNew = isAddNew.value
    const isSwitchedOff = !isNew && before.form.isPublished && !form.value.isPublished
    if (problem.value || (isSwitchedOff && !(await maySwitchOff()))) return
    const answer = await whileLoading(() => (isNew ? addOnce({ ...form.value, members: members.ids() }) : change()))
    if (!answer) return
    const texts = langDoc.eCommunication.segment.feedback[isNew ? 'insert' : 'update']
    if (answer.duplicate) return void (problem.value = { at: 'name', text: texts.duplicateName })
    if (!answer.success) return showAlert(texts.failed)
    showToast(texts.success, { kind: 'success' })
    await finish()
  }

  async function maySwitchOff() {
    const { action, switchOff } = langDoc.eCommunication.segment
    const lost = await whileLoading(() => lostEmails(known!.id))
    return lost ? confirmAlert(switchOff, lost, noOrYes(action.cancel, action.save)) : lost === ''
  }

  async function deleteList() {
    const { action, delete: question, feedback } = langDoc.eCommunication.segment
    const lost = await whileLoading(() => lostEmails(known!.id))
    if (lost === undefined) return
    const texts = {
      title: action.deleteSegment,
      question: [question.confirm, lost].filter(Boolean).join('\n\n'),
      feedback: feedback.delete,
    }
    const mayDelete = () =>
      findCurrent(
        now => isSameContent(contentOf(now), before),
        now => (now ? show(now) : finish()),
      )
    if (await confirmDeletion(texts, async () => (await mayDelete()) && deleteSegment(known!.id))) await finish()
  }

  return {
    form,
    problem,
    saved,
    isAddNew,
    isUnsaved,
    settle,
    members: { ...members, contactsTotal },
    save,
    deleteList,
    leave,
  }
}
