import { computed, onScopeDispose, ref, type Ref } from 'vue'
import { inTurn } from '@/platform/inTurn'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import type { Phase } from '@/ui/lists/useLoaded'
import { acknowledge, hasAcknowledged } from '../acknowledge'
import { numberProblem } from '../numbers'
import type { Recipient } from '../recipient/useRecipient'
import type { SmsMessage } from '../records'
import { contactWith, getContacts, sendMessage } from '../smsServices'
import { joinTexts, NOT_YET, type Outgoing } from '../unsent'
import { tellOptedOut, tellUnasked, tellUnreviewed, tellViolations } from './refusals'
import type { Conversation } from './useConversation'
import type { History } from './useHistory'

const uid = 'self'

/** Sends texts one after the other. Those that don't go out can be mended and sent again. */
export function useSending(
  { contact, continueWith, isNew, unsent }: Conversation,
  { fetchMessages, held }: History,
  recipient: Recipient,
  phase: Ref<Phase>,
) {
  const underWay = ref(0)
  const sending = computed(() => underWay.value > 0)
  const deliverInTurn = inTurn(deliver)

  let isLeft = false
  onScopeDispose(() => (isLeft = true))

  /** Shows a text at once, and sends it after those before it. */
  async function addMessage(message: string) {
    const isSecondClick = sending.value && (recipient.asksConsent || !message.trim())
    if (isSecondClick) return
    const problem = numberProblem(recipient.number) ?? textProblem(message)
    if (problem) return showAlert(problem.body, undefined, problem.title)
    if (!hasAcknowledged() && !(await acknowledge())) return

    const { outbox, text } = unsent.value
    if (text === message) unsent.value.text = ''
    const blank = { uid, number: '', name: '', incoming: false }
    outbox.push({ ...blank, message, timeStamp: Date.now(), status: 'sending', after: NOT_YET })

    underWay.value++
    const tellOrAsk = await deliverInTurn(outbox.at(-1)!, recipient.asksConsent)
    underWay.value--
    await tellOrAsk?.()
  }

  /** When the text doesn't go out, the answer tells the user why, or asks what to do. */
  async function deliver(outgoing: Outgoing, isConsentQuestion: boolean): Promise<(() => unknown) | undefined> {
    // An earlier refusal may have put this text back into the field.
    if (!unsent.value.outbox.includes(outgoing)) return
    const known = isNew.value && contactWith(recipient.number)
    if (known) await recipient.choose(known)
    const isFirst = isNew.value

    /** Puts the text back into the field; a refused first text takes along those that were to follow it. */
    function giveBack() {
      const back = isFirst ? unsent.value.outbox : [outgoing]
      const texts = isConsentQuestion ? [] : back.map(({ message }) => message)
      back.forEach(drop)
      unsent.value.text = joinTexts(...texts, unsent.value.text)
    }
    /** Leaves the text in its conversation, to be sent again; a first text has no conversation yet. */
    const fail = () => (isFirst ? giveBack() : void (outgoing.status = 'error'))

    if (phase.value === 'failed') return void fail()
    outgoing.after = held.value.at(-1)?.timeStamp ?? 0

    // The contact may have opted out since the last look, or still has to be asked.
    if (isFirst && !(await recipient.confirm())) return void fail()
    if (!(await fetchMessages({ inPassing: true }))) return void fail()
    const isRefused = contact.value.optedOut && (!isFirst || held.value.length)
    if (isRefused || (recipient.asksConsent && !isConsentQuestion)) {
      giveBack()
      return isRefused ? tellOptedOut : tellUnasked
    }

    const addressee = contact.value
    const { name, number, source } = addressee
    const { message, timeStamp } = outgoing
    const refusal = await sendMessage({ uid, message, timeStamp, number, name, source, incoming: false })
    if (refusal === 'lost') return void fail()
    if (!refusal) {
      outgoing.status = 'sent'
      if (isFirst) continueWith({ ...addressee, newMsgs: 0 })
      await Promise.all([isLeft || fetchMessages(), getContacts({ quiet: true })])
      return
    }
    if (refusal.complianceError || refusal.compliance) {
      giveBack()
      return () => (refusal.complianceError ? tellUnreviewed() : tellViolations(refusal))
    }
    fail()
    return () =>
      offerRetry(() => (isFirst ? addMessage(isConsentQuestion ? message : unsent.value.text) : retry(outgoing)))
  }

  function drop(message: SmsMessage) {
    unsent.value.outbox = unsent.value.outbox.filter(other => other !== message)
  }

  /** Sends a text again that wasn't delivered. */
  function retry(message: SmsMessage) {
    if (!message.smsuid) drop(message)
    return addMessage(message.message)
  }

  /** Puts a text that wasn't delivered back into the field. */
  function edit(message: SmsMessage) {
    if (!message.smsuid) drop(message)
    unsent.value.text = joinTexts(message.message, unsent.value.text)
  }

  return { sending, addMessage, retry, edit, drop }
}

function textProblem(message: string) {
  const { msgEmptyErrBody, msgEmptyErrTitle } = langDoc.sms
  return message.trim() ? undefined : { title: msgEmptyErrTitle, body: msgEmptyErrBody }
}

async function offerRetry(again: () => unknown) {
  const { textDidNotGoThroughBody, textDidNotGoThroughCancelButton, textDidNotGoThroughTryAgainButton } = langDoc.sms
  const buttons = noOrYes(textDidNotGoThroughCancelButton, textDidNotGoThroughTryAgainButton)
  if (await confirmAlert('', textDidNotGoThroughBody, buttons)) await again()
}
