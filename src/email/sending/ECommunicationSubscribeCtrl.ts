/*
 * Loads a series of e-mails with the user's subscription to it, lets the page change the
 * recipients and the active flag, and sends both back. Loading fills `series`, `active` and
 * `recipients`, and starts `known`, the page's own versions that the server's state is compared
 * with. Saving reads the series again first, so that a change made elsewhere is noticed before it
 * is replaced. A series that has ended leads to the dashboard, at loading as well as at saving.
 */
import { reactive, ref, shallowRef } from 'vue'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { mayGoOn } from '@/session/meanwhile'
import { goInstead } from '@/session/navigation'
import { useLoaded } from '@/ui/lists/useLoaded'
import { sameRecipients } from '../comparing'
import { getSubscription, subscribeMessage } from '../ECommunicationData'
import { validateLoadedSubscription } from '../messages'
import { useForm } from '../page/useForm'
import { MOST_CONTACTS, reachesNobody, useRecipients } from '../recipients/useRecipients'
import type { Subscription } from '../records'
import { DASHBOARD, openDashboard, popReferrerStack, type Referrers } from '../referrer'

type Subscribed = NonNullable<Subscription['subscription']>
const notSubscribed: Subscribed = { active: true, contacts: [], segments: [] }

const isSame = (a: Subscribed, b: Subscribed) => a.active === b.active && sameRecipients(a, b)

/** Subscribes recipients to a series of e-mails. */
export function ECommunicationSubscribeCtrl(subscribableid: string, referrer?: Referrers | null) {
  const texts = langDoc.eCommunication.message.subscribe

  const series = shallowRef<Subscription>()
  const active = ref(true)
  const form = `series ${subscribableid}`
  const recipients = reactive(useRecipients(form))

  const leave = () => popReferrerStack(referrer, DASHBOARD)
  /** The subscription as this page has loaded or sent it. The first is what the user began to change, also before a reload. */
  const known: Subscribed[] = []
  const { left, leftUnless, isUnsaved, isLeft, noteSaved, settle, giveUp, finish, leaveBecause } = useForm(
    form,
    () => ({ active: active.value, recipients: recipients.unsavedIds(), before: known[0] }),
    leave,
  )

  /** Null: the series has ended; nothing: the server can't be asked. */
  async function findSeries(): Promise<Subscription | null | undefined> {
    const found = await getSubscription(subscribableid)
    // Null and undefined pass through as they are; a series that fails the validation becomes null
    // too.
    return found && !validateLoadedSubscription(found) ? null : found
  }

  /** Whether the subscription may be changed. The user decides whether that replaces another page's changes. */
  function isCurrent() {
    // A missing subscription counts as active without recipients, the same default that `show`
    // records, so a first save finds its match. Any recorded version will do, not just the latest.
    const isKnown = ({ subscription: now = notSubscribed }: Subscription) => known.some(own => isSame(own, now))
    const changed = langDoc.eCommunication.message.changedElsewhere
    const question = isUnsaved() ? changed : undefined
    return mayGoOn(
      { name: form, read: findSeries, isSame: isKnown },
      { texts: { ...changed, gone: texts.feedback.invalidSubscription }, question, show: showAnew },
    )
  }

  function showAnew(found: Subscription | null) {
    giveUp()
    if (!found) return openDashboard()
    return goInstead('main.eCommunication.subscribe', { message: { subscribableid }, referrer }, true)
  }

  const saved = useLoaded(async () => {
    const found = await findSeries()
    if (found === undefined || isLeft()) return undefined
    return found ? show(found) : leaveBecause(texts.feedback.invalidSubscription, openDashboard)
  })
  // Without a series the page was opened by its address alone.
  void (subscribableid ? saved.load() : openDashboard())

  /** Shows what the server has, and then what was unsaved before a reload. */
  function show(found: Subscription) {
    if (!found.message.length) void showAlert(texts.feedback.noEmailsScheduled)
    series.value = found
    const now = found.subscription ?? notSubscribed
    // True when an earlier save reached the server but the page was reloaded before it finished.
    // Recipients that weren't kept fall back to those from before: with `active` false and contact
    // 4 in `before`, the server must have a paused subscription for contact 4.
    const isSaved = !!left && isSame({ ...(left.recipients ?? left.before ?? now), active: left.active }, now)
    const unsaved = leftUnless(isSaved, () => showAlert(texts.feedback.update.success))
    const before = unsaved?.before ?? now
    known.push(before)
    // The server's value has to be in place when `noteSaved` runs; the unsaved one follows, so
    // that it still counts as a change.
    active.value = now.active
    noteSaved()

    active.value = unsaved?.active ?? now.active
    void recipients.load(now, unsaved && (unsaved.recipients ?? before))
    return true
  }

  async function save() {
    const { insert, moreThan50Contacts, update } = texts.feedback
    if (recipients.chosen.contacts.length > MOST_CONTACTS) return showAlert(moreThan50Contacts)
    if (!(await whileLoading(recipients.areCurrent)) || !(await isCurrent())) return
    // Recorded before the request: if the answer gets lost, the server may already have this
    // version, and the next try must recognise it as the page's own.
    known.push({ ...recipients.ids, active: active.value })
    const answer = await whileLoading(() => subscribeMessage(subscribableid, recipients.ids, active.value))
    if (!answer) return
    // `series` still holds what was loaded, so a first subscription gets the insert texts and a
    // later change the update texts.
    const { failed, success } = series.value!.subscription ? update : insert
    if (!answer.success) return showAlert(failed)
    // The title says why nobody gets the e-mails.
    const { nobody, paused } = langDoc.eCommunication.message.dateLabel
    void showAlert(success, undefined, active.value ? (reachesNobody(recipients.chosen) ? nobody : undefined) : paused)
    return finish()
  }

  return { saved, series, active, recipients, isUnsaved, settle, save, leave }
}
