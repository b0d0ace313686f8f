import { computed, reactive, ref, shallowRef } from 'vue'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { getSubscription, subscribeMessage } from '../ECommunicationData'
import { validateLoadedSubscription } from '../messages'
import { MOST_CONTACTS, useRecipients } from '../recipients/useRecipients'
import type { Subscription } from '../records'
import type { Referrers } from '../referrer'
import { unsaved, unsavedKey } from '../unsaved'
import { useSubject } from './useSubject'

/** Subscribes people to a series of e-mails, which the organisation sends when it has a new one. */
export function ECommunicationSubscribeCtrl(subscribableid: string, referrer?: Referrers | null) {
  const texts = computed(() => langDoc.eCommunication.message.subscribe)

  const series = shallowRef<Subscription>()
  const active = ref(true)
  const recipients = reactive(useRecipients())
  const keptAs = unsavedKey(subscribableid)

  const subject = useSubject<Subscription>(
    {
      id: subscribableid,
      find: () => getSubscription(subscribableid),
      isValid: validateLoadedSubscription,
      refusal: () => texts.value.feedback.invalidSubscription,
      take,
      isChanged: () => recipients.isChanged() || active.value !== (series.value?.subscription?.active ?? true),
      keptAs,
      choice: () => (recipients.phase === 'ready' ? { recipients: recipients.ids, active: active.value } : undefined),
    },
    referrer,
  )

  function take(found: Subscription) {
    if (!found.message.length) void showAlert(texts.value.feedback.noEmailsScheduled)
    series.value = found
    const { choice } = unsaved(keptAs)
    active.value = choice?.active ?? found.subscription?.active ?? true
    return recipients.load(found.subscription, choice?.recipients)
  }

  async function save() {
    const { insert, moreThan50Contacts, update } = texts.value.feedback
    if (recipients.chosen.contacts.length > MOST_CONTACTS) return showAlert(moreThan50Contacts)
    const answer = await whileLoading(() => subscribeMessage(subscribableid, recipients.ids, active.value))
    if (!answer) return
    const { failed, success } = series.value!.subscription ? update : insert
    if (!answer.success) return showAlert(failed)
    // Whoever pauses it, or saves one that was paused, reads that first.
    void showAlert(success, undefined, active.value ? undefined : langDoc.eCommunication.message.dateLabel.paused)
    return subject.finish()
  }

  return { ...subject, series, active, recipients, save }
}
