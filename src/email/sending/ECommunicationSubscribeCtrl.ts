import { computed, reactive, ref, shallowRef } from 'vue'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { goInstead } from '@/session/navigation'
import { getSubscription, subscribeMessage } from '../ECommunicationData'
import { validateLoadedSubscription } from '../messages'
import { MOST_CONTACTS, useRecipients } from '../recipients/useRecipients'
import type { Subscription } from '../records'
import { DASHBOARD, popReferrerStack, type Referrers } from '../referrer'

/** Subscribes people to a series of e-mails, which the organisation sends when it has a new one. */
export function ECommunicationSubscribeCtrl(subscribableid: string, referrer?: Referrers | null) {
  const texts = computed(() => langDoc.eCommunication.message.subscribe)

  const phase = ref<'loading' | 'failed' | 'ready'>('loading')
  const series = shallowRef<Subscription>()
  const active = ref(true)
  const recipients = reactive(useRecipients())

  async function load() {
    // Somebody came by the address alone.
    if (!subscribableid) return goInstead(DASHBOARD, {}, true)
    phase.value = 'loading'
    const found = await getSubscription(subscribableid)
    if (found === undefined) return void (phase.value = 'failed')
    if (!found || !validateLoadedSubscription(found)) {
      void showAlert(texts.value.feedback.invalidSubscription)
      return goInstead(DASHBOARD, {}, true)
    }
    if (!found.message.length) void showAlert(texts.value.feedback.noEmailsScheduled)
    series.value = found
    active.value = found.subscription?.active ?? true
    phase.value = 'ready'
    await recipients.load(found.subscription)
  }

  async function save() {
    const { insert, moreThan50Contacts, update } = texts.value.feedback
    if (recipients.chosen.contacts.length > MOST_CONTACTS) return showAlert(moreThan50Contacts)
    const answer = await whileLoading(() => subscribeMessage(subscribableid, recipients.ids, active.value))
    if (!answer) return
    const { failed, success } = series.value!.subscription ? update : insert
    void showAlert(answer.success ? success : failed)
    if (answer.success) return leave()
  }

  const leave = () => popReferrerStack(referrer, DASHBOARD)

  return { phase, load, series, active, recipients, save, leave }
}
