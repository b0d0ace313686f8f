import { promiseTimeout } from '@vueuse/core'
import { computed, onScopeDispose, ref, type Ref } from 'vue'
import { inTurn } from '@/platform/inTurn'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import type { PopupText } from '@/session/popups'
import { accountKey } from '@/session/UserData'
import { fillText } from '@/texts/fillText'
import { formatNumber } from '@/ui/format/texts'
import type { Phase } from '@/ui/lists/useLoaded'
import { acknowledge, hasAcknowledged } from '../acknowledge'
import { numberProblem, titleOf } from '../numbers'
import type { Recipient } from '../recipient/useRecipient'
import { MOST_CHARACTERS, type SmsContact, type SmsMessage } from '../records'
import { contactWith, findPerson, getContacts, noteOptOut, sendMessage } from '../smsServices'
import { joinTexts, type Outgoing } from '../unsent'
import { tellRefusal, violationsIn } from './refusals'
import type { Conversation } from './useConversation'
import type { History } from './useHistory'

const uid = 'self'

/** In ms. */
const LOOK_AGAIN = 5000
/** When, in ms, the provider may have learnt that it couldn't deliver a text. */
const LOOKS_AFTER_LEAVING = [5000, 30_000]
/** How soon, in ms, a second press follows that finds the field empty. */
const SECOND_PRESS = 1000

/** Sends texts one after the other. Those that don't go out can be mended and sent again. */
export function useSending(
  { contact, continueWith, isBlocked, isNew, unsent }: Conversation,
  { fetchMessages, held }: History,
  recipient: Recipient,
  phase: Ref<Phase>,
) {
  const underWay = ref(0)
  const sending = computed(() => underWay.value > 0)
  const deliverInTurn = inTurn(deliver)

  const account = accountKey()
  let isLeft = false
  let lastSent = 0
  onScopeDispose(() => {
    isLeft = true
    if (lastSent) void lookAfterLeaving()
  })

  /** Shows a text at once, and sends it after those before it. `earlier`: see `Outgoing`. */
  async function addMessage(message: string, earlier?: string[]) {
    const isSecondPress = !message.trim() && (sending.value || Date.now() - lastSent < SECOND_PRESS)
    if (isSecondPress) return
    const problem = numberProblem(recipient.number) ?? textProblem(message)
    if (problem) return showAlert(problem.body, undefined, problem.title)
    if (!hasAcknowledged() && !(await acknowledge())) return

    const { outbox, text } = unsent.value
    if (text === message) unsent.value.text = ''
    const blank = { uid, number: '', name: '', incoming: false }
    outbox.push({ ...blank, message, timeStamp: Date.now(), status: 'sending', earlier })

    lastSent = Date.now()
    underWay.value++
    const tellOrAsk = await deliverInTurn(outbox.at(-1)!, recipient.asksConsent)
    underWay.value--
    await tellOrAsk?.()
  }

  /** When the text doesn't go out, the answer tells the user why, or asks what to do. */
  async function deliver(outgoing: Outgoing, isConsentQuestion: boolean): Promise<(() => unknown) | undefined> {
    // An earlier refusal may have put this text back into the field.
    if (!isWaiting(outgoing)) return
    const known = isNew.value && contactWith(recipient.number)
    if (known) await recipient.choose(known)
    const isFirst = isNew.value
    const addressee = contact.value

    const result = await attempt(outgoing, addressee, isFirst, isConsentQuestion)
    if (result === 'arrived') {
      outgoing.status = 'sent'
      if (isFirst) continueWith({ ...addressee, newMsgs: 0 })
      await Promise.all([isLeft || fetchMessages(), getContacts({ quiet: true })])
      return
    }

    // When the user comes back, the server tells whether it has arrived.
    if (outgoing.isUnsure) return
    const why = typeof result === 'object' ? result.why : undefined
    // A first text has no conversation yet in which it could stand. It takes along those that were to follow it.
    if (isFirst || why) giveBack(isFirst ? unsent.value.outbox : [outgoing], isConsentQuestion)
    else outgoing.status = 'error'
    if (why) return () => tellRefusal(addressee, why)
    if (result !== 'refused') return
    const { message } = outgoing
    return () =>
      offerRetry(addressee, () =>
        isFirst ? addMessage(isConsentQuestion ? message : unsent.value.text) : retry(outgoing),
      )
  }

  /** Answers what came of it, or else why the text can't go out as it is. */
  async function attempt(
    outgoing: Outgoing,
    addressee: SmsContact,
    isFirst: boolean,
    isConsentQuestion: boolean,
  ): Promise<'arrived' | 'failed' | 'refused' | { why: PopupText }> {
    // The user may have switched accounts since.
    if (phase.value === 'failed' || accountKey() !== account) return 'failed'
    if (isFirst && !(await recipient.confirm())) return 'failed'
    // The answer to an earlier attempt may have got lost: a first text that the server has already isn't sent again.
    if (isFirst) outgoing.earlier = []
    const isUpToDate = await fetchMessages({ inPassing: true })
    if (!isWaiting(outgoing)) return 'arrived'
    if (!isUpToDate) return 'failed'
    const { message, timeStamp } = outgoing
    const same = held.value.filter(text => !text.incoming && text.message === message)
    outgoing.earlier = same.map(({ smsuid }) => smsuid!)

    // The contact may have opted out since the last look, or still has to be asked.
    if (isBlocked.value || (addressee.optedOut && held.value.length)) return { why: langDoc.sms.optout_cmd }
    if (recipient.asksConsent && !isConsentQuestion) return { why: langDoc.sms.first_optin_msg }

    const { name, number, source } = addressee
    const text = { uid, message, timeStamp, number, name, source, incoming: false }
    const refusal = await sendMessage(text, () => hasArrived(outgoing, addressee))
    if (refusal === 'lost') return 'failed'
    if (!refusal) return 'arrived'
    if (refusal.complianceError) return { why: langDoc.sms.compError }
    if (refusal.compliance) return { why: violationsIn(refusal) }
    if (!(await findPerson(number))?.optedOut) return 'refused'
    if (isConsentQuestion) noteOptOut(number)
    return { why: langDoc.sms.optout_cmd }
  }

  /** The list shows whether the last text was delivered. */
  async function lookAfterLeaving() {
    for (const wait of LOOKS_AFTER_LEAVING) {
      await promiseTimeout(wait)
      if (accountKey() !== account) return
      // Reading the messages would take the mark from an unread answer.
      const isUpToDate = await getContacts({ quiet: true })
      if (isUpToDate && contactWith(contact.value.number)?.newMsgs === 0) await fetchMessages()
    }
  }

  /** Texts that have arrived or were given back leave the outbox. */
  const isWaiting = (outgoing: Outgoing) => unsent.value.outbox.includes(outgoing)

  /** After a lost answer: looks until the server tells, or the user turns to something else. */
  async function hasArrived(outgoing: Outgoing, addressee: SmsContact) {
    outgoing.isUnsure = true
    while (!isLeft && contact.value === addressee && !(await fetchMessages())) await promiseTimeout(LOOK_AGAIN)
    return !isWaiting(outgoing)
  }

  /** Puts texts back into the field. */
  function giveBack(texts: Outgoing[], isConsentQuestion: boolean) {
    const words = isConsentQuestion ? [] : texts.map(({ message }) => message)
    texts.forEach(drop)
    unsent.value.text = joinTexts(...words, unsent.value.text)
  }

  function drop(message: SmsMessage) {
    unsent.value.outbox = unsent.value.outbox.filter(other => other !== message)
  }

  /** Sends a text again that wasn't delivered, unless it has arrived late. */
  function retry(message: SmsMessage | Outgoing) {
    if (message.smsuid) return addMessage(message.message)
    drop(message)
    return addMessage(message.message, (message as Outgoing).earlier)
  }

  /** Puts a text that wasn't delivered back into the field. */
  function edit(message: SmsMessage) {
    if (!message.smsuid) drop(message)
    unsent.value.text = joinTexts(message.message, unsent.value.text)
  }

  return { sending, addMessage, retry, edit, drop }
}

function textProblem(message: string) {
  const { msgEmptyErrBody, msgEmptyErrTitle, tooLongBody, tooLongTitle } = langDoc.sms
  if (!message.trim()) return { title: msgEmptyErrTitle, body: msgEmptyErrBody }
  if (message.length <= MOST_CHARACTERS) return undefined
  const numbers = { '[most]': formatNumber(MOST_CHARACTERS), '[count]': formatNumber(message.length) }
  return { title: tooLongTitle, body: fillText(tooLongBody, numbers) }
}

async function offerRetry(addressee: SmsContact, again: () => unknown) {
  const { textDidNotGoThroughBody, textDidNotGoThroughCancelButton, textDidNotGoThroughTryAgainButton } = langDoc.sms
  const buttons = noOrYes(textDidNotGoThroughCancelButton, textDidNotGoThroughTryAgainButton)
  if (await confirmAlert(titleOf(addressee), textDidNotGoThroughBody, buttons)) await again()
}
