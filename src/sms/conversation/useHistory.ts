import { ref, shallowRef, type Ref } from 'vue'
import type { RequestOptions } from '@/session/http'
import type { SmsContact, SmsMessage } from '../records'
import { deleteMessage, getMessages, leavesOptedOut } from '../smsServices'
import { settle, type Unsent } from '../unsent'

/** The messages that the server holds of a conversation. What arrives for another contact is dropped. */
export function useHistory(contact: Ref<SmsContact>, unsent: Ref<Unsent>) {
  const messages = shallowRef<SmsMessage[]>([])
  const phase = ref<'loading' | 'failed' | 'ready'>('ready')
  const deleted = new Set<string | undefined>()

  /** Answers those that are new: two requests may bring the same one. */
  function add(arrived: SmsMessage[]): SmsMessage[] {
    const held = new Set(messages.value.map(({ smsuid }) => smsuid))
    const fresh = arrived.filter(({ docId, smsuid }) => !held.has(smsuid) && !deleted.has(docId))
    if (fresh.length) messages.value = [...messages.value, ...fresh]
    settle(unsent.value, fresh)
    return fresh
  }

  async function load() {
    const asked = contact.value.number
    messages.value = []
    phase.value = 'loading'
    const answer = await getMessages(contact.value, undefined, { inPassing: true })
    if (asked !== contact.value.number) return
    phase.value = answer ? 'ready' : 'failed'
    if (answer) add(answer)
  }

  /** Brings the messages since the last one, and with them whether the contact may still be texted. */
  async function fetchMessages(options: RequestOptions = { quiet: true }): Promise<boolean> {
    const asked = contact.value.number
    const answer = await getMessages(contact.value, messages.value.at(-1)?.timeStamp, options)
    if (!answer || asked !== contact.value.number) return false
    for (const { sysMessageType } of add(answer))
      if (sysMessageType) contact.value.optedOut = leavesOptedOut[sysMessageType]
    return true
  }

  /** The message goes at once, and comes back when the server keeps it. */
  async function remove(message: SmsMessage) {
    deleted.add(message.docId)
    messages.value = messages.value.filter(one => one !== message)
    if (await deleteMessage(message.docId!)) return
    deleted.delete(message.docId)
    messages.value = [...messages.value, message].sort((a, b) => a.timeStamp - b.timeStamp)
  }

  return { messages, phase, load, fetchMessages, remove }
}
