import { reactive, ref, watch } from 'vue'
import { escapeHtml, sanitise } from '@/platform/markup'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { validateURL } from '@/ui/format/links'
import { upsertMessageEdits } from '../ECommunicationData'
import { keepUnsaved, unsaved } from '../unsaved'
import type { CustomEmail } from './CustomEmail'
import { fields, lengthOf, slots, toCollection, type Words } from './slots'

const textOf = (subject: string, words: Words) => JSON.stringify([subject, ...fields.map(name => words[name] ?? '')])

/** Changes the words of an e-mail, which has them once the server has. */
export function CustomizationCtrl(email: CustomEmail) {
  const { Subject, advisorEditingTags: tags, advisorEditingFields: choices } = email.message
  const texts = () => langDoc.eCommunication.message.previewModal

  const left = unsaved(email.keptAs).written ?? email
  const subject = ref(left.subject)
  const words = reactive<Words>({ ...left.words })
  /** The places that this e-mail opens. */
  const open = slots.filter(({ kind, name }) => tags.includes(`[${name}]`) && (kind !== 'pick' || choices[name]))

  const written = () => textOf(subject.value, words)
  const isChanged = () => written() !== textOf(email.subject, email.words)
  watch(written, () =>
    keepUnsaved(email.keptAs, { written: isChanged() ? { subject: subject.value, words } : undefined }),
  )

  /** It would go out as it is in the library. */
  const isPlain = () => subject.value === Subject && !Object.values(words).some(Boolean)

  /** Empties the texts; links stay. */
  async function clear() {
    const { cancel, clear, clearForm } = texts().action
    if (isChanged() && !(await confirmAlert(clearForm, '', noOrYes(cancel, clear)))) return
    subject.value = Subject
    for (const { kind, name } of open) if (kind !== 'link' && words[name]) words[name] = ''
  }

  function linkProblems(number: number): string[] {
    const { incompleteLink, invalidLink } = texts().errorAlert
    const { [`editHyperLink${number}Url`]: address, [`editHyperLink${number}Label`]: label } = words
    return [
      ...(!address === !label ? [] : [`${incompleteLink} ${number}.`]),
      ...(address && !validateURL(address) ? [`${invalidLink} ${number}.`] : []),
    ]
  }

  /** Says what keeps the words from being saved. */
  async function isComplete(): Promise<boolean> {
    const { base, bothSalutations, tooManyCharactersDescription, tooManyCharactersLabel } = texts().errorAlert
    const problems = open.flatMap(slot => (slot.kind === 'link' ? linkProblems(slot.number) : []))
    if (words.editSalutation && words.editSalutationSelection) problems.unshift(bothSalutations)
    const list = problems.map(problem => `<li>${escapeHtml(problem)}</li>`).join('')
    const isTooLong = slots.some(slot => slot.kind !== 'link' && lengthOf(words[slot.name]) > slot.limit)
    if (list) await showAlert(sanitise(`${base}<ul>${list}</ul>`))
    else if (isTooLong) await showAlert(tooManyCharactersDescription, texts().action.ok, tooManyCharactersLabel)
    return !list && !isTooLong
  }

  /** Answers whether the e-mail has the words now. */
  async function save(): Promise<boolean> {
    if (isPlain()) return take('')
    if (!(await isComplete())) return false
    const edits = {
      customizationid: email.customizationid,
      isSavedCustomization: email.isCopy,
      subject: subject.value,
      collection: toCollection(words),
    }
    const answer = await whileLoading(() => upsertMessageEdits(edits))
    if (!answer?.success) return false
    const { title, body } = texts().confirmAlert.success
    void showAlert(body, texts().action.ok, title)
    if (email.isCopy) email.isCopy = false
    return take(answer.customizationid ?? '')
  }

  function take(customizationid: string) {
    const saved = { customizationid, subject: subject.value, words: { ...words }, isCopy: email.isCopy }
    Object.assign(email, saved)
    keepUnsaved(email.keptAs, { saved, written: undefined })
    return true
  }

  /** Asks before words get lost. */
  async function mayLeave(): Promise<boolean> {
    const { title, body } = texts().confirmAlert.exit
    const { cancel, yes } = texts().action
    if (isChanged() && !(await confirmAlert(title.trim(), body, noOrYes(cancel, yes)))) return false
    keepUnsaved(email.keptAs, { written: undefined })
    return true
  }

  return { subject, words, open, choices, clear, save, mayLeave }
}
