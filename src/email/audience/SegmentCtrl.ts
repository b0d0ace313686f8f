import { computed, ref } from 'vue'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { mayGoOn } from '@/session/meanwhile'
import { user } from '@/session/UserData'
import { openModal } from '@/ui/dialogs/modals'
import { forSearch } from '@/ui/format/forSearch'
import { useLoaded } from '@/ui/lists/useLoaded'
import { useLongArray } from '@/ui/lists/useLongList'
import { showToast } from '@/ui/messages/toasts'
import { contains, sameIds, withChangedFields, withChangedIds } from '../comparing'
import {
  deleteSegment,
  getContacts,
  getContactsByIds,
  getSegment,
  getSegmentSelected,
  manageSegment,
  type KnownSegment,
  type SegmentForm,
} from '../ECommunicationData'
import { useForm } from '../page/useForm'
import { useTicks } from '../recipients/useTicks'
import type { EmailContact, MailingList } from '../records'
import { popReferrerStack, type Referrers } from '../referrer'
import { sortList } from '../sortList'
import { confirmDeletion } from './confirmDeletion'
import { findSegment } from './findSaved'
import { scheduledTitles } from './scheduledTitles'
import { useAddOnce } from './useAddOnce'

const ROWS = 30

const formOf = ({ description, isPublished, name }: MailingList) => ({ name, description, isPublished })

/** Null: the server has no such list; nothing: it can't be asked. */
async function load({ alias }: KnownSegment) {
  const [list, selected] = await Promise.all([getSegment(alias), getSegmentSelected(alias)])
  if (list === undefined || !selected?.result) return undefined
  return list && { list, members: selected.result }
}
type Loaded = NonNullable<Awaited<ReturnType<typeof load>>>

/** Edits a mailing list and its members; without `known`, it adds one. */
export function SegmentCtrl(known?: KnownSegment | null, referrer?: Referrers | null) {
  const form = ref({ name: '', description: '', isPublished: true })
  const members = useTicks<EmailContact>()
  const memberIds = () => members.all.value.map(({ id }) => id).sort()
  /** What the form held when the list was loaded. */
  let before = { form: form.value, members: memberIds() }
  const contactsTotal = ref(0)

  const leave = () => popReferrerStack(referrer, 'main.eCommunication.collections.segments')
  const { addOnce, forget } = useAddOnce('new list', (form: SegmentForm) => findSegment(form), manageSegment)
  const { left, isUnsaved, noteSaved, settle, finish, leaveBecause } = useForm(
    `list ${known?.id ?? ''}`,
    () => ({ form: form.value, members: memberIds(), before }),
    leave,
  )
  const isAddNew = ref(!known)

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
    forget()
    return true
  })
  void saved.load()

  function show(found: Loaded) {
    form.value = formOf(found.list)
    members.replace(found.members)
    before = { form: { ...form.value }, members: memberIds() }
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

  const term = ref('')
  const sorted = computed(() => sortList(members.all.value, { dir: 'asc' }))
  const found = computed(() => {
    const sought = forSearch(term.value.trim())
    if (!sought) return sorted.value
    return sorted.value.filter(({ firstname, lastname, email }) =>
      forSearch(`${firstname} ${lastname} ${email}`).includes(sought),
    )
  })
  const rows = useLongArray(() => found.value, { first: ROWS, step: ROWS })

  const problem = ref<{ at: 'name' | 'members'; text: string }>()

  async function openContactSelectionModal() {
    const keptAs = `members of list ${known?.id ?? ''}`
    const chosen = await openModal(() => import('./MemberPicker.vue'), { before: members.all.value, keptAs })
    if (!chosen) return
    problem.value = undefined
    members.replace(chosen)
  }

  /** A list can't hold the user's own address. Answers whether other members are left. */
  function removeSelf(): boolean {
    const { cannotAddSystemEmailInList, removeSelfContactFromMailingList } = langDoc.eCommunication.segment
    const self = members.all.value.filter(({ email }) => email === user.settings.profile?.email)
    if (!self.length) return true
    if (self.length === members.all.value.length) {
      problem.value = { at: 'members', text: cannotAddSystemEmailInList }
      return false
    }
    members.remove(self)
    showToast(removeSelfContactFromMailingList, { kind: 'info' })
    return true
  }

  /** Changes only what the user has changed: another page or an import may have changed the rest. */
  async function change() {
    const { elsewhere: texts } = langDoc.eCommunication.segment
    // What the user has entered stays, so that they can add the list again.
    const show = () => (isAddNew.value = true)
    const now = await mayGoOn({ read: () => load(known!), isSame: () => true }, { texts, show })
    if (!now) return undefined
    const details = withChangedFields(formOf(now.list), before.form, form.value)
    const list = { ...details, members: withChangedIds(now.members, before.members, memberIds()) }
    return manageSegment(list, known!, async () => !!(await findSegment(list, known!)))
  }

  async function save() {
    const { insert, update, invalidInput, emptySelection } = langDoc.eCommunication.segment.feedback
    problem.value = undefined
    if (!form.value.name) problem.value = { at: 'name', text: invalidInput }
    else if (!members.all.value.length) problem.value = { at: 'members', text: emptySelection }
    if (problem.value || !removeSelf()) return

    const isNew = isAddNew.value
    if (!isNew && before.form.isPublished && !form.value.isPublished && !(await maySwitchOff())) return
    const answer = await whileLoading(() => (isNew ? addOnce({ ...form.value, members: memberIds() }) : change()))
    if (!answer) return
    const texts = isNew ? insert : update
    if (answer.duplicate) return void (problem.value = { at: 'name', text: texts.duplicateName })
    if (!answer.success) return showAlert(texts.failed)
    showToast(texts.success, { kind: 'success' })
    await finish()
  }

  /** Names the scheduled e-mails that the members will no longer get, one a line. Nothing: they can't be loaded. */
  async function lostEmails(): Promise<string[] | undefined> {
    const titles = await whileLoading(() => scheduledTitles(known!.id))
    return titles?.length ? [langDoc.eCommunication.segment.delete.losesEmails, ...titles] : titles
  }

  async function maySwitchOff(): Promise<boolean> {
    const { action, switchOff } = langDoc.eCommunication.segment
    const lost = await lostEmails()
    if (!lost?.length) return !!lost
    return !!(await confirmAlert(switchOff, lost.join('\n'), noOrYes(action.cancel, action.save)))
  }

  async function deleteList() {
    const { action, delete: question, elsewhere, feedback } = langDoc.eCommunication.segment
    const lost = await lostEmails()
    if (!lost) return
    const texts = {
      title: action.deleteSegment,
      question: [question.confirm, ...(lost.length ? [''] : []), ...lost].join('\n'),
      feedback: feedback.delete,
    }
    const isSame = ({ list, members }: Loaded) =>
      contains(list, before.form) &&
      sameIds(
        members.map(({ id }) => id),
        before.members,
      )
    const showNow = (now: Loaded | null) => (now ? show(now) : finish())
    const mayDelete = () => mayGoOn({ read: () => load(known!), isSame }, { texts: elsewhere, show: showNow })
    if (await confirmDeletion(texts, async () => (await mayDelete()) && deleteSegment(known!.id))) await finish()
  }

  return {
    form,
    problem,
    saved,
    isAddNew,
    isUnsaved,
    settle,
    members: { ...members, term, rows, contactsTotal, openContactSelectionModal },
    save,
    deleteList,
    leave,
  }
}
