/*
 * Holds a working copy of an e-mail's subject and words, and keeps the e-mail's `written` in step
 * with it. Saving first checks links, salutations and lengths, then sends the words, and only
 * after a successful answer copies them into the e-mail with their new id. If nothing differs from
 * the library, the id is emptied without a request.
 */
import { reactive, ref, watch } from 'vue'
import { escapeHtml, sanitise } from '@/platform/markup'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { validateURL } from '@/ui/format/links'
import { upsertMessageEdits } from '../ECommunicationData'
import type { CustomEmail, Written } from './CustomEmail'
import { ADDRESS_LIMIT, fields, lengthOf, LINK_LIMIT, slots, SUBJECT_LIMIT, toCollection, type Words } from './slots'

/**
 * The fixed order of `fields` and the empty text for missing ones make equal words give equal
 * texts: a headline that was emptied counts the same as one never filled in.
 */
const asText = ({ subject, words }: Written) => JSON.stringify([subject, ...fields.map(name => words[name] ?? '')])

/** Edits the words of an e-mail. `email` gets them once the server has them; until then it holds them as `written`. */
export function CustomizationCtrl(email: CustomEmail) {
  const { Subject, advisorEditingTags: tags, advisorEditingFields: choices } = email.message
  const texts = langDoc.eCommunication.message.previewModal

  // Words left unsaved earlier come before the saved ones. They still count as unsaved, because
  // `isUnsaved` compares with the e-mail itself.
  const before = email.written ?? email
  const subject = ref(before.subject)
  const words = reactive<Words>({ ...before.words })
  /** The slots that the user may fill in this e-mail. */
  const open = slots.filter(({ kind, name }) => tags.includes(`[${name}]`) && (kind !== 'pick' || choices[name]))

  const isUnsaved = () => asText({ subject: subject.value, words }) !== asText(email)
  // Going back to the saved words by hand removes `written` again.
  watch(
    [subject, words],
    () => (email.written = isUnsaved() ? { subject: subject.value, words: { ...words } } : undefined),
  )
  // The subject and words here stay as they are, so the next change to them sets `written` again.
  const discard = () => void (email.written = undefined)

  /** The e-mail is as it is in the library. */
  const isPlain = () => subject.value === Subject && !Object.values(words).some(Boolean)

  /** Empties the texts, but not the links. */
  async function clear() {
    const { cancel, clear, clearForm } = texts.action
    if (isUnsaved() && !(await confirmAlert(clearForm, '', noOrYes(cancel, clear)))) return
    subject.value = Subject
    // Links that remain keep `isPlain` false, so the next save still sends them.
    for (const { kind, name } of open) if (kind !== 'link' && words[name]) words[name] = ''
  }

  function linkProblems(number: number): string[] {
    const { incompleteLink, invalidLink } = texts.errorAlert
    const { [`editHyperLink${number}Url`]: address, [`editHyperLink${number}Label`]: label } = words
    // Address and label must both be filled or both be empty. An address "x" without a label gives
    // two problems: the link is incomplete, and the address is invalid.
    return [
      ...(!address === !label ? [] : [`${incompleteLink} ${number}.`]),
      ...(address && !validateURL(address) ? [`${invalidLink} ${number}.`] : []),
    ]
  }

  // Looks at all slots, while the link problems come only from those open in this e-mail.
  const isTooLong = () =>
    subject.value.length > SUBJECT_LIMIT ||
    slots.some(slot => {
      if (slot.kind !== 'link') return lengthOf(words[slot.name]) > slot.limit
      const { [`${slot.name}Url`]: address = '', [`${slot.name}Label`]: label = '' } = words
      return address.length > ADDRESS_LIMIT || label.length > LINK_LIMIT
    })

  /** Answers whether the words can be saved, and tells the user if not. */
  async function isComplete(): Promise<boolean> {
    const { base, bothSalutations, tooManyCharactersDescription, tooManyCharactersLabel } = texts.errorAlert
    const problems = open.flatMap(slot => (slot.kind === 'link' ? linkProblems(slot.number) : []))
    if (words.editSalutation && words.editSalutationSelection) problems.unshift(bothSalutations)
    const list = problems.map(problem => `<li>${escapeHtml(problem)}</li>`).join('')
    const mustShorten = isTooLong()
    // One alert at a time: if there are problems as well as too long a text, the length is
    // mentioned only once the problems are solved.
    if (list) await showAlert(sanitise(`${base}<ul>${list}</ul>`))
    else if (mustShorten) await showAlert(tooManyCharactersDescription, texts.action.ok, tooManyCharactersLabel)
    return !list && !mustShorten
  }

  /** Answers whether the words are saved. */
  async function save(): Promise<boolean> {
    if (isPlain()) return updateEmail('')
    if (!(await isComplete())) return false
    // While the e-mail still has the id that its schedule uses, an empty id is sent, so the
    // planned words aren't named as the ones to change. Once it has another id, that one is sent.
    const edits = {
      customizationid: email.customizationid === email.plannedCustomizationid ? '' : email.customizationid,
      isSavedCustomization: email.isCopy,
      subject: subject.value,
      collection: toCollection(words),
    }
    const answer = await whileLoading(() => upsertMessageEdits(edits))
    if (answer && !answer.success) void showAlert(langDoc.service.technicalIssue)
    if (!answer?.success) return false
    const { title, body, next } = texts.confirmAlert.success
    // A scheduled e-mail isn't updated before its schedule is saved.
    if (email.plannedCustomizationid === undefined) void showAlert(`${body}\n\n${next}`, texts.action.ok, title)
    else void showAlert(next, texts.action.ok)
    // Later saves then no longer go out as those of a copy.
    if (email.isCopy) email.isCopy = false
    return updateEmail(answer.customizationid ?? '')
  }

  function updateEmail(customizationid: string) {
    // The words are copied, so typing on doesn't change what counts as saved.
    Object.assign(email, { customizationid, subject: subject.value, words: { ...words }, written: undefined })
    return true
  }

  return { subject, words, open, choices, clear, save, isUnsaved, settle: discard }
}
