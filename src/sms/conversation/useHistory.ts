import { computed, shallowRef, watch } from 'vue'
import type { RequestOptions } from '@/session/http'
import { localDigits } from '../numbers'
import { leavesOptedOut, type SmsMessage } from '../records'
import { deleteMessage, getMessages, noteOptOut } from '../smsServices'
import { dropArrived } from '../unsent'
import type { Conversation } from './useConversation'

export type History = ReturnType<typeof useHistory>

/**
 * Messages of this last time, in ms, are asked for again. The server may learn late that a text wasn't delivered, and a
 * text has the time of the device that sent it, whose clock may be wrong.
 */
const UNCERTAIN = 24 * 60 * 60_000

/** The messages of a conversation. */
export function useHistory({ contact, unsent }: Conversation) {
  /** Those that the server holds, the oldest first. */
  const held = shallowRef<SmsMessage[]>([])
  const deleted = new Set<string | undefined>()
  watch(
    () => localDigits(contact.value.number),
    () => (held.value = []),
    { flush: 'sync' },
  )

  /** Adds the new messages and answers them; of the others it takes the new status. `isAll`: there are no others. */
  function add(arrived: SmsMessage[], isAll: boolean): SmsMessage[] {
    const latest = new Map(arrived.map(message => [message.smsuid, message]))
    if (isAll) held.value = held.value.filter(({ smsuid }) => latest.has(smsuid))
    const updated = held.value.map(message => {
      const now = latest.get(message.smsuid)
      latest.delete(message.smsuid)
      return now && now.status !== message.status ? now : message
    })
    const fresh = [...latest.values()].filter(({ docId }) => !deleted.has(docId))
    if (fresh.length || updated.some((message, index) => message !== held.value[index]))
      held.value = [...updated, ...fresh]
    dropArrived(unsent.value, fresh)
    const last = held.value.filter(({ sysMessageType }) => !sysMessageType).at(-1)
    unsent.value.undelivered = last?.status === 'error' ? last.message : undefined
    return fresh
  }

  /** Answers the new messages; nothing when the request failed or the contact is another one by now. */
  async function addSince(since: number | undefined, options: RequestOptions) {
    const asked = contact.value
    const unsure = unsent.value.outbox.filter(({ isUnsure }) => isUnsure)
    const answer = await getMessages(contact.value, since, options)
    if (!answer || asked !== contact.value) return undefined
    // With the first messages, the server has already said whether the contact may be texted, or the messages tell it.
    const isKnown = !held.value.length && contact.value.optedOut !== undefined
    const fresh = add(answer, since === undefined)
    // The others are gone from the outbox: they have arrived.
    for (const outgoing of unsure) Object.assign(outgoing, { status: 'error', isUnsure: false })
    for (const { sysMessageType } of fresh) {
      if (!sysMessageType) continue
      noteOptOut(contact.value.number, sysMessageType === 'optout_cmd')
      if (!isKnown) contact.value.optedOut = leavesOptedOut[sysMessageType]
    }
    return fresh
  }

  const load = async () => !!(await addSince(undefined, { inPassing: true }))

  async function fetchMessages(options: RequestOptions = { quiet: true }): Promise<boolean> {
    const last = held.value.at(-1)
    return !!(await addSince(last && last.timeStamp - UNCERTAIN, options))
  }

  /** The message goes at once, and comes back when the server refuses. */
  async function remove(message: SmsMessage) {
    deleted.add(message.docId)
    held.value = held.value.filter(other => other !== message)
    if (await deleteMessage(contact.value, message)) return
    deleted.delete(message.docId)
    held.value = [...held.value, message].sort((a, b) => a.timeStamp - b.timeStamp)
  }

  /** A text that wasn't sent stands where it was written, those on their way stand last. */
  const messages = computed<SmsMessage[]>(() => {
    const shown = [...held.value]
    for (const text of unsent.value.outbox) {
      const isBefore = ({ timeStamp }: SmsMessage) => timeStamp <= text.timeStamp
      shown.splice(text.status === 'error' ? shown.filter(isBefore).length : shown.length, 0, text)
    }
    return shown
  })

  return { held, messages, load, fetchMessages, remove }
}
