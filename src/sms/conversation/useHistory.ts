import { computed, shallowRef, watch } from 'vue'
import type { RequestOptions } from '@/session/http'
import { leavesOptedOut, type SmsMessage } from '../records'
import { deleteMessage, getMessages } from '../smsServices'
import { dropArrived, NOT_YET, type Outgoing } from '../unsent'
import type { Conversation } from './useConversation'

export type History = ReturnType<typeof useHistory>

/** How many of the last messages are asked for again: the server may learn late that a text wasn't delivered. */
const UNCERTAIN = 10

/** The messages of a conversation. */
export function useHistory({ contact, unsent }: Conversation) {
  /** Those that the server holds, the oldest first. */
  const held = shallowRef<SmsMessage[]>([])
  const deleted = new Set<string | undefined>()
  watch(
    () => contact.value.number,
    () => (held.value = []),
    { flush: 'sync' },
  )

  /** Adds the new messages and answers them; of the others it takes the new status. */
  function add(arrived: SmsMessage[]): SmsMessage[] {
    const latest = new Map(arrived.map(message => [message.smsuid, message]))
    const updated = held.value.map(message => {
      const now = latest.get(message.smsuid)
      latest.delete(message.smsuid)
      return now && now.status !== message.status ? now : message
    })
    const fresh = [...latest.values()].filter(({ docId }) => !deleted.has(docId))
    if (fresh.length || updated.some((message, place) => message !== held.value[place]))
      held.value = [...updated, ...fresh]
    dropArrived(unsent.value, fresh)
    return fresh
  }

  /** Answers the new messages; nothing when the request failed or the contact is another one by now. */
  async function addSince(since: number | undefined, options: RequestOptions) {
    const asked = contact.value.number
    const unsure = unsent.value.outbox.filter(({ isUnsure }) => isUnsure)
    const answer = await getMessages(contact.value, since, options)
    if (!answer || asked !== contact.value.number) return undefined
    const fresh = add(answer)
    // The others are gone from the outbox: they have arrived.
    for (const outgoing of unsure) Object.assign(outgoing, { status: 'error', isUnsure: false })
    return fresh
  }

  const load = async () => !!(await addSince(undefined, { inPassing: true }))

  /** Brings what is new, and with it whether the contact may still be texted. */
  async function fetchMessages(options: RequestOptions = { quiet: true }): Promise<boolean> {
    const fresh = await addSince(held.value.at(-UNCERTAIN - 1)?.timeStamp, options)
    for (const { sysMessageType } of fresh ?? [])
      if (sysMessageType) contact.value.optedOut = leavesOptedOut[sysMessageType]
    return !!fresh
  }

  /** The message goes at once, and comes back when the server refuses. */
  async function remove(message: SmsMessage) {
    deleted.add(message.docId)
    held.value = held.value.filter(other => other !== message)
    if (await deleteMessage(contact.value, message)) return
    deleted.delete(message.docId)
    held.value = [...held.value, message].sort((a, b) => a.timeStamp - b.timeStamp)
  }

  function placeOf(message: SmsMessage | Outgoing) {
    if (!('after' in message)) return message.timeStamp
    return message.status === 'error' ? message.after : NOT_YET
  }
  /** A text that wasn't sent stands where it was written, those on their way stand last. */
  const messages = computed<SmsMessage[]>(() => {
    const { outbox } = unsent.value
    return outbox.length ? [...held.value, ...outbox].sort((a, b) => placeOf(a) - placeOf(b)) : held.value
  })

  return { held, messages, load, fetchMessages, remove }
}
