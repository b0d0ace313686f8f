import { computed, ref } from 'vue'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { user } from '@/session/UserData'
import { openModal } from '@/ui/dialogs/modals'
import { forSearch } from '@/ui/format/forSearch'
import { useLoaded } from '@/ui/lists/useLoaded'
import { useLongArray } from '@/ui/lists/useLongList'
import { showToast } from '@/ui/messages/toasts'
import { withChangedFields, withChangedIds } from '../comparing'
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
import { useTicks } from '../recipients/useTicks'
import type { EmailContact, MailingList } from '../records'
import { popReferrerStack, type Referrers } from '../referrer'
import { sortList } from '../sortList'
import { confirmDeletion } from './confirmDeletion'
import { findSegment } from './findSaved'
import { scheduledTitles } from './scheduledTitles'
import { useSaveOnce } from './useSaveOnce'

const ROWS = 30

const formOf = ({ description, isPublished, name }: MailingList) => ({ name, description, isPublished })

/** What the server has. Undefined: it can't be asked. */
async function load({ alias }: KnownSegment) {
  const [list, selected] = await Promise.all([getSegment(alias), getSegmentSelected(alias)])
  return list === undefined || !selected?.result ? undefined : { list, members: selected.result }
}

/** Edits a mailing list and its members; without `known`, it adds one. */
export function SegmentCtrl(known?: KnownSegment | null, referrer?: Referrers | null) {
  const form = ref({ name: '', description: '', isPublished: true })
  const members = useTicks<EmailContact>()
  const memberIds = () => members.all.value.map(({ id }) => id).sort()
  /** What the form held when the list was loaded. */
  let before = { form: form.value, members: memberIds() }
  const contactsTotal = ref(0)

  const leave = () => popReferrerStack(referrer, 'main.eCommunication.collections.segments')
  const { lost, saveOnce } = useSaveOnce(findSegment, manageSegment)
  const { left, isUnsaved, noteSaved, settle, finish, leaveBecause } = useForm(
    `list ${known?.id ?? ''}`,
    () => ({ form: form.value, members: memberIds(), before, lost: lost.value }),
    leave,
  )

  /** The form waits for all of it: saving fewer members would replace those whom the server has. */
  const saved = useLoaded(async () => {
    void getContacts({ page: 1 }).then(contacts => (contactsTotal.value = contacts?.total ?? 0))
    if (known && !(await show(known))) return undefined
    return left ? bringBack(left) : true
  })
  void saved.load()

  async function show(target: KnownSegment) {
    const answer = await load(target)
    if (answer && !answer.list) await leaveBecause(langDoc.eCommunication.segment.feedback.invalidSegment)
    if (!answer?.list) return false
    form.value = formOf(answer.list)
    members.add(answer.members)
    before = { form: { ...form.value }, members: memberIds() }
    noteSaved()
    return true
  }

  async function bringBack(entries: NonNullable<typeof left>) {
    const chosen = entries.members.length ? await getContactsByIds(entries.members) : { result: [] }
    if (!chosen?.result) return false
    form.value = entries.form
    lost.value = entries.lost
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

  async function save() {
    const { insert, update, invalidInput, emptySelection } = langDoc.eCommunication.segment.feedback
    problem.value = undefined
    if (!form.value.name) problem.value = { at: 'name', text: invalidInput }
    else if (!members.all.value.length) problem.value = { at: 'members', text: emptySelection }
    if (problem.value || !removeSelf()) return

    const answer = await whileLoading(async () => {
      if (!known) return saveOnce({ ...form.value, members: memberIds() })
      const now = await load(known)
      if (!now) return undefined
      const details = withChangedFields(now.list ? formOf(now.list) : before.form, before.form, form.value)
      return saveOnce({ ...details, members: withChangedIds(now.members, before.members, memberIds()) }, known)
    })
    if (!answer) return
    const texts = known ? update : insert
    if (answer.duplicate) return void (problem.value = { at: 'name', text: texts.duplicateName })
    if (!answer.success) return showAlert(texts.failed)
    showToast(texts.success, { kind: 'success' })
    await finish()
  }

  async function deleteList() {
    const { action, delete: question, feedback } = langDoc.eCommunication.segment
    const titles = await whileLoading(() => scheduledTitles(known!.id))
    if (!titles) return
    const lostEmails = titles.length ? ['', question.losesEmails, ...titles] : []
    const texts = {
      title: action.deleteSegment,
      question: [question.confirm, ...lostEmails].join('\n'),
      feedback: feedback.delete,
    }
    if (await confirmDeletion(texts, () => deleteSegment(known!.id))) await finish()
  }

  return {
    form,
    problem,
    saved,
    isUnsaved,
    settle,
    members: { ...members, term, rows, contactsTotal, openContactSelectionModal },
    save,
    deleteList,
    leave,
  }
}
