import { computed, onScopeDispose, reactive, ref, shallowRef } from 'vue'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { acknowledge, hasAcknowledged } from '../acknowledge'
import { numberProblem, readableNumber } from '../numbers'
import type { SmsContact, SmsMessage, SmsOptIn } from '../records'
import {
  contacts,
  contactWith,
  getContact,
  findPerson,
  getContacts,
  getCustomSmsMsg,
  NEW_MESSAGE,
  sendMessage,
} from '../smsServices'
import { joinTexts, NOT_YET, unsentWith, type Outgoing } from '../unsent'
import { usePolling } from '../usePolling'
import { tellOptedOut, tellUnasked, tellUnreviewed, tellViolations } from './refusals'
import { useHistory } from './useHistory'

const POLL = 5000
const uid = 'self'

/** One conversation, or a new message, which becomes one with the first text that is sent. */
export function ChatCtrl(contactUID: string, theMessage = '') {
  const contact = ref<SmsContact>({ ...getContact(contactUID) })
  const isNew = computed(() => contact.value.newMsgs < 0)
  const unsent = shallowRef(unsentWith(contact.value.number))
  const history = useHistory(contact, unsent)
  const { fetchMessages, messages, phase } = history
  const title = computed(() => contact.value.name || readableNumber(contact.value.number) || langDoc.sms.newMessage)

  let isLeft = false
  onScopeDispose(() => (isLeft = true))

  /** Puts a text from elsewhere into the field, below what the person has written there. */
  function give(text: string) {
    const { given, text: waiting } = unsent.value
    if (waiting.includes(text)) return
    Object.assign(unsent.value, { text: joinTexts(waiting === given ? '' : waiting, text), given: text })
  }
  if (theMessage) give(theMessage)

  // Whom a new message goes to.

  /** What stands in the field: a number, or the name of somebody who has been chosen. */
  const to = ref('')
  const optIn = ref<SmsOptIn>()
  const recipient = computed(() => contact.value.number || to.value.trim())
  /** Before anything else, somebody new may have to agree to being texted. */
  const asksConsent = computed(
    () =>
      isNew.value && !contactWith(recipient.value) && (contact.value.optedOut ?? optIn.value?.smsOptDefault === 'OUT'),
  )
  const isBlocked = computed(() => !isNew.value && !!contact.value.optedOut)

  function typeRecipient(text: string) {
    to.value = text
    if (contact.value.number) contact.value = getContact(NEW_MESSAGE)
  }

  function open(next: SmsContact) {
    contact.value = { ...next }
    unsent.value = unsentWith(next.number)
  }

  /** The new message turns into a conversation, and what was written goes along. */
  function continueWith(next: SmsContact) {
    const { outbox, text } = unsent.value
    Object.assign(unsent.value, { text: '', outbox: [] })
    open(next)
    unsent.value.text = joinTexts(unsent.value.text, text)
    unsent.value.outbox.push(...outbox)
  }

  /** Takes somebody who has been found; with whom there is a conversation, it goes on. */
  async function choose({ name, number, optedOut, source }: Omit<SmsContact, 'newMsgs'>) {
    const known = contactWith(number)
    if (known) {
      continueWith(known)
      return history.load()
    }
    contact.value = { name, number, optedOut, source, newMsgs: -1 }
    to.value = name || number
    await learnConsent()
  }

  /** A number that was typed, or comes from a list, says nothing about whose it is and what they want. */
  async function learnConsent() {
    const asked = contact.value
    if (asked.optedOut !== undefined) return
    const { name = '', optedOut, source } = (await findPerson(asked.number)) ?? {}
    Object.assign(asked, { name: asked.name || name, optedOut, source: asked.source ?? source })
  }

  async function load() {
    phase.value = 'loading'
    if (!contacts.value && !(await getContacts({ inPassing: true }))) return void (phase.value = 'failed')
    if (!contact.value.number) open(getContact(contactUID))
    if (!isNew.value) return history.load()
    if (contactUID !== NEW_MESSAGE) to.value = contactUID
    optIn.value = (await getCustomSmsMsg()) ?? undefined
    phase.value = optIn.value ? 'ready' : 'failed'
  }
  void load()
  usePolling(() => (isNew.value || phase.value !== 'ready' ? undefined : fetchMessages()), POLL)

  // Sending.

  const underWay = ref(0)
  const sending = computed(() => underWay.value > 0)
  let queue: Promise<unknown> = Promise.resolve()

  /** Shows a text at once, and sends it after those before it. */
  async function addMessage(message: string) {
    // Whoever presses twice means it once.
    if (sending.value && (asksConsent.value || !message.trim())) return
    const { msgEmptyErrBody: body, msgEmptyErrTitle } = langDoc.sms
    const problem = numberProblem(recipient.value) ?? (!message.trim() && { title: msgEmptyErrTitle, body })
    if (problem) return showAlert(problem.body, undefined, problem.title)
    if (!hasAcknowledged() && !(await acknowledge())) return

    const isQuestion = asksConsent.value
    const { outbox, text } = unsent.value
    if (text === message) unsent.value.text = ''
    const blank = { uid, number: '', name: '', incoming: false }
    outbox.push({ ...blank, message, timeStamp: Date.now(), status: 'sending', after: NOT_YET })
    const outgoing = outbox.at(-1)!

    underWay.value++
    const delivery = queue.then(() => deliver(outgoing, isQuestion))
    queue = delivery
    const asked = await delivery
    underWay.value--
    await asked?.()
  }

  /** Sends a text; answers what the person has to be told or asked when it didn't go out. */
  async function deliver(outgoing: Outgoing, isQuestion: boolean): Promise<(() => unknown) | undefined> {
    // One before it may have taken it back into the field.
    if (!unsent.value.outbox.includes(outgoing)) return
    if (isNew.value) {
      const known = contactWith(recipient.value)
      if (known) await choose(known)
      else contact.value.number = recipient.value
    }
    const isFirst = isNew.value

    /** The text is in the field again, to be mended; without a conversation, with those that were to follow it. */
    function giveBack() {
      const back = isFirst ? unsent.value.outbox : [outgoing]
      const texts = isQuestion ? [] : back.map(({ message }) => message)
      back.forEach(drop)
      unsent.value.text = joinTexts(...texts, unsent.value.text)
    }
    /** It stays where it is, to be sent again; one without a conversation has no such place. */
    const fail = () => (isFirst ? giveBack() : void (outgoing.status = 'error'))
    if (phase.value === 'failed') return void fail()
    outgoing.after = messages.value.at(-1)?.timeStamp ?? 0

    // They may have opted out since the last look, or not have been asked yet.
    if (isFirst) await learnConsent()
    if (!(await fetchMessages({ inPassing: true }))) return void fail()
    const isRefused = contact.value.optedOut && (!isFirst || messages.value.length)
    if (isRefused || (asksConsent.value && !isQuestion)) {
      giveBack()
      return isRefused ? tellOptedOut : tellUnasked
    }

    const { name, number, source } = contact.value
    const { message, timeStamp } = outgoing
    const refusal = await sendMessage({ uid, message, timeStamp, number, name, source, incoming: false })
    if (refusal === 'lost') return void fail()
    if (!refusal) return void (await accepted(outgoing, isFirst))
    if (refusal.complianceError || refusal.compliance) {
      giveBack()
      return () => (refusal.complianceError ? tellUnreviewed() : tellViolations(refusal))
    }
    fail()
    return () => offerRetry(() => (isFirst ? addMessage(isQuestion ? message : unsent.value.text) : retry(outgoing)))
  }

  function drop(message: SmsMessage) {
    unsent.value.outbox = unsent.value.outbox.filter(one => one !== message)
  }

  async function accepted(outgoing: Outgoing, isFirst: boolean) {
    outgoing.status = 'sent'
    if (isFirst) continueWith({ ...contact.value, newMsgs: 0 })
    // Whoever opens the conversation again finds the message there.
    await Promise.all([isLeft || fetchMessages(), getContacts({ quiet: true })])
  }

  async function offerRetry(again: () => unknown) {
    const { textDidNotGoThroughBody, textDidNotGoThroughCancelButton, textDidNotGoThroughTryAgainButton } = langDoc.sms
    const buttons = noOrYes(textDidNotGoThroughCancelButton, textDidNotGoThroughTryAgainButton)
    if (await confirmAlert('', textDidNotGoThroughBody, buttons)) await again()
  }

  /** Sends a text again that wasn't delivered. */
  function retry(message: SmsMessage) {
    if (!message.smsuid) drop(message)
    return addMessage(message.message)
  }

  /** Puts a text that wasn't delivered into the field again. */
  function edit(message: SmsMessage) {
    if (!message.smsuid) drop(message)
    unsent.value.text = joinTexts(message.message, unsent.value.text)
  }

  /** One that wasn't delivered stands where it was written, those on their way stand last. */
  const shown = computed<SmsMessage[]>(() => {
    const { outbox } = unsent.value
    const placeOf = (message: SmsMessage | Outgoing) => {
      if (!('after' in message)) return message.timeStamp
      return message.status === 'error' ? message.after : NOT_YET
    }
    return outbox.length ? [...messages.value, ...outbox].sort((a, b) => placeOf(a) - placeOf(b)) : messages.value
  })

  async function handleDeleteMessage(message: SmsMessage) {
    const { deleteMessage, deleteModalBtn } = langDoc.sms
    const buttons = noOrYes(deleteModalBtn.cancel, deleteModalBtn.yes, 'button-danger')
    if (!(await confirmAlert(deleteMessage.title, deleteMessage.body, buttons))) return
    if (message.smsuid) await history.remove(message)
    else drop(message)
  }

  return {
    contact,
    title,
    isNew,
    unsent,
    phase,
    load,
    messages: shown,
    sending,
    isBlocked,
    addMessage,
    retry,
    edit,
    handleDeleteMessage,
    recipient: reactive({ to, typeRecipient, choose }),
    asksConsent,
    optIn,
  }
}

export type Recipient = ReturnType<typeof ChatCtrl>['recipient']
