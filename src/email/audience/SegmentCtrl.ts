import { computed, ref } from 'vue'
import { notTwice } from '@/platform/notTwice'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { user } from '@/session/UserData'
import { openModal } from '@/ui/dialogs/modals'
import { useLoaded } from '@/ui/lists/useLoaded'
import { useLongArray } from '@/ui/lists/useLongList'
import { showToast } from '@/ui/messages/toasts'
import { deleteSegment, getContacts, getSegment, getSegmentSelected, manageSegment } from '../ECommunicationData'
import { useForm } from '../page/useForm'
import { useTicks } from '../recipients/useTicks'
import type { EmailContact, MailingList } from '../records'
import { popReferrerStack, type Referrers } from '../referrer'
import { sortList } from '../sortList'
import { confirmDeletion } from './confirmDeletion'
import { scheduledTitles } from './scheduledTitles'

export type KnownSegment = Pick<MailingList, 'id' | 'alias'>

const ROWS = 30

/** Edits a mailing list and its members; without `known`, it adds one. */
export function SegmentCtrl(known?: KnownSegment | null, referrer?: Referrers | null) {
  const form = ref({ name: '', description: '', isPublished: true })
  const members = useTicks<EmailContact>()
  const memberIds = () => members.all.value.map(({ id }) => id)
  const contactsTotal = ref(0)

  const leave = () => popReferrerStack(referrer, 'main.eCommunication.collections.segments')
  const { isUnsaved, noteSaved, finish, leaveBecause } = useForm(() => [form.value, memberIds().sort()], leave)

  /** The form waits for all of it: saving fewer members would replace those whom the server has. */
  const saved = useLoaded(async () => {
    void getContacts({ page: 1 }).then(contacts => (contactsTotal.value = contacts?.total ?? 0))
    if (!known) return true
    const [list, selected] = await Promise.all([getSegment(known.alias), getSegmentSelected(known.alias)])
    if (list === null) await leaveBecause(langDoc.eCommunication.segment.feedback.invalidSegment)
    if (!list || !selected?.result) return undefined
    const { name, description, isPublished } = list
    form.value = { name, description, isPublished }
    members.add(selected.result)
    noteSaved()
    return true
  })
  void saved.load()

  const term = ref('')
  const sorted = computed(() => sortList(members.all.value, { dir: 'asc' }))
  const found = computed(() => {
    const sought = term.value.trim().toLowerCase()
    if (!sought) return sorted.value
    return sorted.value.filter(({ firstname, lastname, email }) =>
      `${firstname} ${lastname} ${email}`.toLowerCase().includes(sought),
    )
  })
  const rows = useLongArray(() => found.value, { first: ROWS, step: ROWS })

  const problem = ref<{ at: 'name' | 'members'; text: string }>()

  async function openContactSelectionModal() {
    const chosen = await openModal(() => import('./MemberPicker.vue'), { before: members.all.value })
    if (!chosen) return
    problem.value = undefined
    members.clear()
    members.add(chosen)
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

  const save = notTwice(async () => {
    const { insert, update, invalidInput, emptySelection } = langDoc.eCommunication.segment.feedback
    problem.value = undefined
    if (!form.value.name) problem.value = { at: 'name', text: invalidInput }
    else if (!members.all.value.length) problem.value = { at: 'members', text: emptySelection }
    if (problem.value || !removeSelf()) return

    const list = { ...form.value, members: memberIds() }
    const answer = await whileLoading(() => manageSegment(list, known ?? undefined))
    if (!answer) return
    const texts = known ? update : insert
    if (answer.duplicate) return void (problem.value = { at: 'name', text: texts.duplicateName })
    if (!answer.success) return showAlert(texts.failed)
    showToast(texts.success, { kind: 'success' })
    await finish()
  })

  const deleteList = notTwice(async () => {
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
  })

  return {
    form,
    problem,
    saved,
    isUnsaved,
    members: { ...members, term, rows, contactsTotal, openContactSelectionModal },
    save,
    deleteList,
    leave,
  }
}
