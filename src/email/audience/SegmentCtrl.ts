/*
 * Holds the form of a mailing list together with its members. useRecord drives loading, comparing,
 * saving and deleting through the functions given to it. `read` leaves the members it got in
 * `selected`, and `show` uses them if the ids match, which spares a second request. Switching off
 * or deleting a list first looks up which scheduled e-mails would lose recipients, and the user
 * has to agree to that.
 */
import { ref, watch } from 'vue'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { showToast } from '@/ui/messages/toasts'
import { isSameContent, sortedIds } from '../comparing'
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
import type { EmailContact } from '../records'
import { popReferrerStack, type Referrers } from '../referrer'
import { findSegment } from './findAdded'
import { lostEmails } from './lostEmails'
import { useMembers } from './useMembers'
import { useRecord } from './useRecord'

/** Edits a mailing list and its members; without `known`, it adds one. */
export function SegmentCtrl(known?: KnownSegment | null, referrer?: Referrers | null) {
  const form = ref({ name: '', description: '', isPublished: true })
  const members = useMembers(String(known?.id ?? ''))
  const contactsTotal = ref(0)
  // One page is enough, because the total comes with it. If the request fails, the total stays 0.
  void getContacts({ page: 1 }).then(contacts => (contactsTotal.value = contacts?.total ?? 0))

  /** The members that the server has named last. */
  let selected: EmailContact[] = []

  /** Null: the server has no such list; nothing: it can't be asked. */
  async function read({ alias }: KnownSegment): Promise<SegmentForm | null | undefined> {
    const [list, contacts] = await Promise.all([getSegment(alias), getSegmentSelected(alias)])
    if (!list) return list
    // A list without its members counts as not loaded; otherwise saving could empty it.
    if (!contacts?.result) return undefined
    selected = contacts.result
    const { name, description, isPublished } = list
    return { name, description, isPublished, members: sortedIds(selected) }
  }

  const leave = () => popReferrerStack(referrer, 'main.eCommunication.collections.segments')
  const { saved, isAddNew, before, isUnsaved, settle, finish, send, removeIfSure } = useRecord({
    kind: 'segment',
    known,
    read,
    find: findSegment,
    save: manageSegment,
    remove: ({ id }) => deleteSegment(id),
    entries: (): SegmentForm => ({ ...form.value, members: sortedIds(members.all.value) }),
    async show({ members: ids, ...entries }) {
      // Entries may hold other members than the server named last, for example after a reload with
      // unsaved changes. Those contacts are fetched by their ids.
      const contacts = isSameContent(ids, sortedIds(selected)) ? selected : (await getContactsByIds(ids))?.result
      // Gives up before anything is set, so the form never pairs new fields with old members.
      if (!contacts) return false
      form.value = entries
      members.replace(contacts)
      return true
    },
    leave,
  })

  const problem = ref<{ at: 'name' | 'members'; text: string }>()
  // It has to run at once: removeSelf changes the members while findProblem is working, and a
  // later run would wipe out the problem that save has just set.
  watch(members.all, () => (problem.value = undefined), { flush: 'sync' })

  function findProblem(): typeof problem.value {
    const { cannotAddSystemEmailInList, feedback } = langDoc.eCommunication.segment
    if (!form.value.name) return { at: 'name', text: feedback.invalidInput }
    if (!members.all.value.length) return { at: 'members', text: feedback.emptySelection }
    // The user's own contact is taken out of the members. If nobody else is left, the list can't
    // be saved; with others it is saved without the user.
    return members.removeSelf() ? undefined : { at: 'members', text: cannotAddSystemEmailInList }
  }

  async function save() {
    problem.value = findProblem()
    const isNew = isAddNew.value
    // Concerns just lists that were published when last saved. New lists and those already off
    // can't take recipients from an e-mail.
    const isSwitchedOff = !isNew && before.value.isPublished && !form.value.isPublished
    const { action, switchOff } = langDoc.eCommunication.segment
    if (problem.value || (isSwitchedOff && !(await knowsLoss(switchOff, action.save)))) return
    const answer = await send()
    if (!answer) return
    const texts = langDoc.eCommunication.segment.feedback[isNew ? 'insert' : 'update']
    // The form keeps its name and members, so the user merely has to choose another name.
    if (answer.duplicate) return void (problem.value = { at: 'name', text: texts.duplicateName })
    if (!answer.success) return showAlert(texts.failed)
    showToast(texts.success, { kind: 'success' })
    await finish()
  }

  /** Scheduled e-mails may lose recipients without this list. Answers whether the user agrees to that. */
  async function knowsLoss(title: string, yes: string) {
    const lost = await whileLoading(() => lostEmails(known!.id))
    // If e-mails are affected, the user decides. If none are, no question is needed, and if the
    // server can't be asked, the answer is no.
    return lost ? confirmAlert(title, lost, noOrYes(langDoc.eCommunication.segment.action.cancel, yes)) : lost === ''
  }

  function deleteList() {
    const { action, delete: question } = langDoc.eCommunication.segment
    const { yes } = langDoc.eCommunication.contact.action
    // The loss is a second question, after the general one. Its "yes" text comes from the
    // contact's texts.
    return removeIfSure(action.deleteSegment, question.confirm, () => knowsLoss(action.deleteSegment, yes))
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
