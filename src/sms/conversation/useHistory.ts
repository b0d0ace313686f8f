import { ref, shallowRef, type Ref } from 'vue'
import type { RequestOptions } from '@/session/http'
import { leavesOptedOut, type SmsContact, type SmsMessage } from '../records'
import { deleteMessage, getMessages } from '../smsServices'
import { settle, type Unsent } from '../unsent'

/** So many of the last messages are asked for each time: that one wasn't delivered may turn out late. */
const UNCERTAIN = 10

/** The messages that the server holds of a conversation. What arrives for another contact is dropped. */
export function useHistory(contact: Ref<SmsContact>, unsent: Ref<Unsent>) {
  const messages = shallowRef<SmsMessage[]>([])
  const phase = ref<'loading' | 'failed' | 'ready'>('ready')
  const deleted = new Set<string | undefined>()

  /** Answers those that are new. Of the others it takes over what has become of them. */
  function add(arrived: SmsMessage[]): SmsMessage[] {
    const latest = new Map(arrived.map(message => [message.smsuid, message]))
    const held = messages.value.map(message => {
      const now = latest.get(message.smsuid)
      latest.delete(message.smsuid)
      return now && now.status !== message.status ? now : message
    })
    const fresh = [...latest.values()].filter(({ docId }) => !deleted.has(docId))
    if (fresh.length || held.some((message, place) => message !== messages.value[place]))
      messages.value = [...held, ...fresh]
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

  /** Brings what is new, and with it whether the contact may still be texted. */
  async function fetchMessages(options: RequestOptions = { quiet: true }): Promise<boolean> {
    const asked = contact.value.number
    const answer = await getMessages(contact.value, messages.value.at(-UNCERTAIN - 1)?.timeStamp, options)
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
