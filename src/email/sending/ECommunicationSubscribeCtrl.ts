import { computed, reactive, ref, shallowRef } from 'vue'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { goInstead } from '@/session/navigation'
import { useLoaded } from '@/ui/lists/useLoaded'
import { getSubscription, subscribeMessage } from '../ECommunicationData'
import { validateLoadedSubscription } from '../messages'
import { useForm } from '../page/useForm'
import { MOST_CONTACTS, useRecipients } from '../recipients/useRecipients'
import type { Subscription } from '../records'
import { DASHBOARD, openDashboard, popReferrerStack, type Referrers } from '../referrer'
import { useVersions } from './useVersions'

const versionOf = ({ active, ...recipients }: NonNullable<Subscription['subscription']>) => ({
  ...recipients,
  rest: [active],
})

/** Subscribes recipients to a series of e-mails. */
export function ECommunicationSubscribeCtrl(subscribableid: string, referrer?: Referrers | null) {
  const texts = computed(() => langDoc.eCommunication.message.subscribe)

  const series = shallowRef<Subscription>()
  const active = ref(true)
  const form = `series ${subscribableid}`
  const recipients = reactive(useRecipients(form))

  const leave = () => popReferrerStack(referrer, DASHBOARD)
  const { left, isUnsaved, isLeft, noteSaved, settle, finish, leaveBecause } = useForm(
    form,
    () => ({ active: active.value, recipients: recipients.unsavedIds() }),
    leave,
  )

  const versions = useVersions(
    async () => {
      const now = await getSubscription(subscribableid)
      return now && (now.subscription ? versionOf(now.subscription) : null)
    },
    () => {
      noteSaved()
      settle()
      void goInstead('main.eCommunication.subscribe', { message: { subscribableid }, referrer }, true)
    },
  )
  const saved = useLoaded(async () => {
    const found = await getSubscription(subscribableid)
    if (found === undefined || isLeft()) return undefined
    if (found && validateLoadedSubscription(found)) return show(found)
    await leaveBecause(texts.value.feedback.invalidSubscription, openDashboard)
    return undefined
  })
  // Without a series the page was opened by its address alone.
  void (subscribableid ? saved.load() : openDashboard())

  /** Shows what the server has, and then what was unsaved before a reload. */
  function show(found: Subscription) {
    if (!found.message.length) void showAlert(texts.value.feedback.noEmailsScheduled)
    series.value = found
    if (found.subscription) versions.note(versionOf(found.subscription))
    active.value = found.subscription?.active ?? true
    noteSaved()

    active.value = left?.active ?? active.value
    void recipients.load(found.subscription, left?.recipients)
    return true
  }

  async function save() {
    const { insert, moreThan50Contacts, update } = texts.value.feedback
    if (recipients.chosen.contacts.length > MOST_CONTACTS) return showAlert(moreThan50Contacts)
    if (!(await versions.mayReplace())) return
    versions.note(versionOf({ ...recipients.ids, active: active.value }))
    const answer = await whileLoading(() => subscribeMessage(subscribableid, recipients.ids, active.value))
    if (!answer) return
    const { failed, success } = series.value!.subscription ? update : insert
    if (!answer.success) return showAlert(failed)
    // The title says when the subscription is paused.
    void showAlert(success, undefined, active.value ? undefined : langDoc.eCommunication.message.dateLabel.paused)
    return finish()
  }

  return { saved, series, active, recipients, isUnsaved, settle, save, leave }
}
