import { ref, shallowRef } from 'vue'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { mayGoOn } from '@/session/meanwhile'
import { useUnanswered } from '@/session/unanswered'
import { useLoaded } from '@/ui/lists/useLoaded'
import { showToast } from '@/ui/messages/toasts'
import { hasChanges, isSameContent, withChanges } from '../comparing'
import type { Saved } from '../ECommunicationData'
import { useForm } from '../page/useForm'

/** For `takeTurn`. Contacts are saved with their lists, and lists with their members, so they share it. */
export const AUDIENCE = 'contacts and lists'

/** `Form` is what the server gets of a contact or a mailing list. */
interface Editing<Known, Form, Answer> {
  kind: 'contact' | 'segment'
  known?: Known | null
  /** Null: the server has no such record; nothing: it can't be asked. */
  read(known: Known): Promise<Form | null | undefined>
  /** Looks for a record that is as the form says. Answers like `read`. */
  find(form: Form): Promise<Known | null | undefined>
  /** Without `known` it adds a record. */
  save(form: Form, known: Known | undefined, isDone: () => Promise<boolean>): Promise<Answer | undefined>
  remove(known: Known): Promise<Saved | undefined>
  entries(): Form
  /** Fills the form, and answers whether that worked. */
  show(form: Form): boolean | Promise<boolean>
  leave(): unknown
}

/** Edits a contact or a mailing list, which other pages may change meanwhile; without `known`, it adds one. */
export function useRecord<Known extends { id: number }, Form extends object, Answer extends Saved>(
  editing: Editing<Known, Form, Answer>,
) {
  const { kind, known, read, find, save, remove, entries, show, leave } = editing
  const texts = langDoc.eCommunication[kind]
  const isAddNew = ref(!known)
  /** What the form held when the record was loaded. */
  const before = shallowRef(entries())
  const { findEarlier, sendOnce, forget } = useUnanswered(`new ${kind}`, find)
  const { left, leftUnless, noteSaved, finish, leaveBecause, isUnsaved, settle } = useForm(
    `edited ${kind} ${known?.id ?? ''}`,
    () => ({ entries: entries(), before: before.value }),
    leave,
  )

  /** The form waits for all of it: saving less would replace what the server has. */
  const saved = useLoaded(async () => {
    const found = known ? await read(known) : null
    if (found === undefined) return undefined
    isAddNew.value = !found
    if (found) await showSaved(found)
    // With entries from before a reload, the user can add the record again.
    else if (known) await leaveBecause(texts.elsewhere.gone, () => left ?? leave())
    else if (!left) forget()
    if (!left) return true
    const isDone = found ? hasChanges(found, left.before, left.entries) : await isAdded(left.entries)
    if (isDone === undefined) return undefined
    const { insert, update } = texts.feedback
    const unsaved = leftUnless(!!isDone, () => showToast((found ? update : insert).success, { kind: 'success' }))
    if (unsaved) {
      before.value = unsaved.before
      return show(unsaved.entries)
    }
    if (found) return true
    forget()
    await finish()
    return false
  })
  void saved.load()

  /** Whether the server has the new record that was left here. Nothing: it can't be asked. */
  async function isAdded(entered: Form) {
    const earlier = await findEarlier()
    return earlier && isSameContent(earlier.sent, entered)
  }

  async function showSaved(found: Form) {
    before.value = found
    await show(found)
    noteSaved()
  }

  /** Answers the record as the server has it, if it may be changed or deleted; see `mayGoOn`. */
  const findCurrent = (isSame: (now: Form) => boolean, showNow: (now: Form | null) => unknown) =>
    mayGoOn({ name: AUDIENCE, read: () => read(known!), isSame }, { texts: texts.elsewhere, show: showNow })

  /** Changes only what the user has changed: another page or an import may have changed the rest. */
  async function change() {
    // If the record is gone, the entries stay, so that the user can add it again.
    const now = await findCurrent(
      () => true,
      () => (isAddNew.value = true),
    )
    const wanted = now && withChanges(now, before.value, entries())
    return wanted && save(wanted, known!, async () => isSameContent(await read(known!), wanted))
  }

  /** When the answer to an earlier try got lost, the server may have the record: then this try changes it. */
  async function add() {
    const earlier = await findEarlier()
    if (earlier === undefined) return undefined
    return sendOnce(
      entries(),
      findLost => save(entries(), earlier?.found, async () => !!(await findLost())),
      ({ success }) => success,
    )
  }

  const send = () => whileLoading(() => (isAddNew.value ? add() : change()))

  /** `knowsLoss` answers whether the user agrees to what is lost with the record. */
  async function removeIfSure(title: string, question: string, knowsLoss: () => Promise<unknown> = async () => true) {
    const { cancel, yes } = langDoc.eCommunication.contact.action
    if (!(await confirmAlert(title, question, noOrYes(cancel, yes, 'button-danger'))) || !(await knowsLoss())) return
    const current = await findCurrent(
      now => isSameContent(now, before.value),
      now => (now ? showSaved(now) : finish()),
    )
    const answer = current && (await whileLoading(() => remove(known!)))
    if (!answer) return
    const { failed, success } = texts.feedback.delete
    if (!answer.success) return showAlert(failed)
    showToast(success, { kind: 'success' })
    await finish()
  }

  return { saved, isAddNew, before, isUnsaved, noteSaved, settle, finish, showSaved, send, removeIfSure }
}
