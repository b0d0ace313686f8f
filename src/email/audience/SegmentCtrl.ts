import { computed, ref } from 'vue'
import { notTwice } from '@/platform/notTwice'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { user } from '@/session/UserData'
import { openModal } from '@/ui/dialogs/modals'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { useLongArray } from '@/ui/lists/useLongList'
import { showToast } from '@/ui/messages/toasts'
import { deleteSegment, getContacts, getSegment, getSegmentSelected, manageSegment } from '../ECommunicationData'
import { useTicks } from '../recipients/useTicks'
import type { EmailContact, MailingList } from '../records'
import { popReferrerStack, type Referrers } from '../referrer'
import { sortList } from '../sortList'
import { emailsFor } from './emailsFor'
import { useEditor } from './useEditor'

export type KnownSegment = Pick<MailingList, 'id' | 'alias'>

const ROWS = 30

/** Makes a mailing list, or changes its name and who is on it. */
export function SegmentCtrl(known?: KnownSegment | null, referrer?: Referrers | null) {
  const form = ref({ name: '', description: '', isPublished: true })
  const members = useTicks<EmailContact>()
  const contactsTotal = ref(0)

  const memberIds = () => members.all.value.map(({ id }) => id)
  const leave = () => popReferrerStack(referrer, 'main.eCommunication.collections.segments')
  const { isUnsaved, noteSaved, leaveWith, remove } = useEditor(() => [form.value, memberIds().sort()], leave)

  /** Who is on the list so far has to be there before it may be saved again: they would be replaced by fewer. */
  const saved = useLoadedList(async () => {
    void getContacts({ page: 1 }).then(contacts => (contactsTotal.value = contacts?.total ?? 0))
    if (!known) return true
    const [list, selected] = await Promise.all([getSegment(known.alias), getSegmentSelected(known.alias)])
    if (list === null) {
      void showAlert(langDoc.eCommunication.segment.feedback.invalidSegment)
      await leave()
    }
    if (!list || !selected?.result) return false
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
    return sorted.value.filter(one => `${one.firstname} ${one.lastname} ${one.email}`.toLowerCase().includes(sought))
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

  /** Nobody writes to themselves: their own address leaves the list. */
  function removeSelf(): boolean {
    const { cannotAddSystemEmailInList, removeSelfContactFromMailingList } = langDoc.eCommunication.segment
    const self = members.all.value.filter(({ email }) => email === user.settings.profile?.email)
    if (!self.length) return true
    if (self.length === members.all.value.length) {
      problem.value = { at: 'members', text: cannotAddSystemEmailInList }
      return false
    }
    self.forEach(members.toggle)
    showToast(removeSelfContactFromMailingList, { kind: 'info' })
    return true
  }

  const save = notTwice(async () => {
    const { insert, update, invalidInput, emptySelection } = langDoc.eCommunication.segment.feedback
    problem.value = undefined
    if (!form.value.name) problem.value = { at: 'name', text: invalidInput }
    else if (!members.all.value.length) problem.value = { at: 'members', text: emptySelection }
    if (problem.value || !removeSelf()) return

    const asked = { ...form.value, members: memberIds() }
    const answer = await whileLoading(() => manageSegment(asked, known ?? undefined))
    if (!answer) return
    const texts = known ? update : insert
    if (answer.duplicate) return void (problem.value = { at: 'name', text: texts.duplicateName })
    if (!answer.success) return showAlert(texts.failed)
    await leaveWith(texts.success)
  })

  const deleteList = notTwice(async () => {
    const { action, delete: question, feedback } = langDoc.eCommunication.segment
    const emails = await whileLoading(() => emailsFor(known!.id))
    if (!emails) return
    const confirm = [question.confirm, ...(emails.length ? ['', question.losesEmails, ...emails] : [])].join('\n')
    await remove(action.deleteSegment, { delete: { confirm }, feedback }, () => deleteSegment(known!.id))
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
