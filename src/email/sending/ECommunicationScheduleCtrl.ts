import { reactive, ref } from 'vue'
import { notTwice } from '@/platform/notTwice'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { goInstead } from '@/session/navigation'
import { user } from '@/session/UserData'
import { openModal } from '@/ui/dialogs/modals'
import { useLoaded } from '@/ui/lists/useLoaded'
import { isSameContent } from '../comparing'
import { ownWords, type CustomEmail } from '../customizing/CustomEmail'
import { toWords } from '../customizing/slots'
import {
  emptyEmailCustomizationPreview,
  getCommunication,
  getScheduled,
  type ScheduleWish,
} from '../ECommunicationData'
import { emailSettings } from '../emailSettings'
import { validateLoadedMessage } from '../messages'
import { useForm } from '../page/useForm'
import { openPreview } from '../preview/openPreview'
import { isContact } from '../recipients/audience'
import { useRecipients } from '../recipients/useRecipients'
import type { Schedule, ScheduledMessage } from '../records'
import { DASHBOARD, openDashboard, popReferrerStack, type Referrers } from '../referrer'
import { confirmSending, findProblem, needsReview } from './checks'
import { useDelivery } from './delivery'
import { mayChange, readPlan, type Content, type Plan } from './plan'
import { useSchedule } from './scheduleOnce'

export interface ToSend {
  ecommid: string
  /** The schedule to change or repeat; without it, the e-mail comes from the library. */
  scheduleid?: string
  /** Sends an e-mail of the history again, as a new one. */
  isDuplicateHistory?: boolean
  /** The review has asked for corrections. */
  isEdit?: boolean
  /** Opens the word editor at once. */
  editCustomizable?: boolean
}

type Found = Partial<ScheduledMessage> & Pick<ScheduledMessage, 'message'>
type Sending = Pick<ScheduleWish, 'contacts' | 'segments' | 'active' | 'sendNow' | 'deliverOn'>

/** Schedules an e-mail: its words, its recipients and its time. */
export function ECommunicationScheduleCtrl(toSend: ToSend, referrer?: Referrers | null) {
  const { ecommid, scheduleid, isDuplicateHistory } = toSend
  /** The page changes a schedule, instead of making a new one. */
  const isPlanned = !!scheduleid && !isDuplicateHistory
  const texts = langDoc.eCommunication.message.schedule

  const email = ref<CustomEmail>()
  const mayCustomize = ref(false)
  const { deliverOn, ...delivery } = useDelivery()
  const form = `to send ${ecommid} ${scheduleid ?? ''}`
  const recipients = reactive(useRecipients(form))
  /** The schedule as the server has it; none for a new e-mail, or for one that is sent again. */
  const planned = ref<Schedule>()
  /** What that held when the user began to change it, also before a reload. */
  let before: Content | undefined
  let isEdit = !!toSend.isEdit

  const leave = () => popReferrerStack(referrer, DASHBOARD)
  const { left, isUnsaved, unsavedEntries, noteSaved, settle, giveUp, finish, leaveBecause, isLeft } = useForm(
    form,
    () => ({
      deliverOn: delivery.chosen.value?.toISOString(),
      recipients: recipients.unsavedIds(),
      words: email.value && ownWords(email.value),
      before,
    }),
    leave,
  )
  const { scheduleOnce, findEarlier, forget, tries } = useSchedule(ecommid, isPlanned ? scheduleid : '')

  function isCurrent(asks = false) {
    const known = [before!, ...tries().map(({ wish }) => wish)]
    return mayChange(scheduleid!, { known, whyOver, show: showPlan, asks })
  }

  /** The reason doesn't matter once the time of a planned e-mail has come. */
  const refuse = async (reason: string) => (!isPlanned || (await isCurrent())) && showAlert(reason)

  /** Until the e-mail has loaded, the entries are those from before a reload. */
  const entered = () => (email.value ? unsavedEntries() : left)

  /** Whether the user has written something that isn't in the plan. When it's too late for that, it's a new e-mail. */
  function hasNewWords(plan: Plan | null) {
    const words = entered()?.words
    const known = plan ? (plan.customization?.customizationid ?? '') : words?.plannedCustomizationid
    return !!words && (!!words.written || words.customizationid !== known)
  }

  function whyOver(plan: Plan | null) {
    const { asNew, gone, out } = langDoc.eCommunication.message.changedElsewhere
    return (plan ? out : gone) + (hasNewWords(plan) ? ` ${asNew}` : '')
  }

  /** What the user has written for an e-mail that has gone out, or isn't scheduled any more, opens as a new one. */
  function goOnAsNew(plan: Plan | null) {
    const { deliverOn, recipients = plan?.schedule ?? planned.value, words } = entered()!
    const { customizationid, plannedCustomizationid, ...rest } = words!
    const isCopy = customizationid === plannedCustomizationid
    giveUp({ deliverOn, recipients, words: { ...rest, customizationid, isCopy }, before: undefined })
    return openPage({ ecommid, scheduleid, isDuplicateHistory: true })
  }

  function showPlan(plan: Plan | null) {
    if (!plan?.isWaiting && hasNewWords(plan)) return goOnAsNew(plan)
    giveUp()
    if (!plan) return leave()
    return plan.isWaiting ? openPage({ ecommid, scheduleid }) : goInstead('main.eCommunication.activity.history')
  }

  const saved = useLoaded(async () => {
    if (!(await tellEarlier())) return undefined
    const found = await (isPlanned ? findPlan() : findNew())
    if (found === undefined || isLeft()) return undefined
    if (found && validateLoadedMessage(found.message)) return show(found)
    return leaveBecause(texts.feedback.invalidEmail, openDashboard)
  })
  // Without an e-mail the page was opened by its address alone.
  void (ecommid ? saved.load() : openDashboard())

  const openPage = (message: ToSend) => goInstead('main.eCommunication.schedule', { message, referrer }, true)

  /** Tells what came of an e-mail if its answer got lost, or the user didn't wait for it. Answers whether the page goes on. */
  async function tellEarlier(): Promise<boolean> {
    const earlier = await findEarlier()
    if (earlier === null && !left) forget()
    if (!earlier || isLeft()) return earlier === null
    const { found, sent } = earlier
    // The user has changed it since: the next try changes what the server has.
    if (left && !isSameContent(left, sent.entries)) return true
    forget()
    const { insert, update } = texts.feedback
    const { scheduleid, isWaiting, answer } = found
    const success = isWaiting ? (isPlanned ? update : insert).success : insert.success_sendNow
    void showAlert(!sent.wish.active ? update.cancel : answer.cspSubmission ? insert.cspReview : success)
    // The user has come to send it once more.
    if (!isWaiting && !isPlanned && !left) return true
    settle()
    await (isWaiting ? openPage({ ecommid, scheduleid }) : leave())
    return false
  }

  async function findPlan(): Promise<Plan | undefined> {
    const plan = await readPlan(scheduleid!)
    if (plan === undefined || plan?.isWaiting) return plan
    return leaveBecause(whyOver(plan), () => showPlan(plan))
  }

  async function findNew(): Promise<Found | null | undefined> {
    // The server may not have a cancelled schedule any more.
    const before = scheduleid ? await getScheduled(scheduleid) : null
    if (before !== null) return before
    const message = await getCommunication(ecommid, user.settings.disObj?.lang)
    return message && { message }
  }

  /** Shows what the server has, and then what was unsaved before a reload. */
  function show({ message, schedule, customization }: Found) {
    const { customizationid = '', reviewStatus = '', subject, collection } = customization ?? {}
    email.value = {
      ecommid,
      message,
      customizationid,
      subject: subject || message.Subject,
      words: toWords(collection),
      isCopy: isDuplicateHistory,
      plannedCustomizationid: isPlanned ? customizationid : undefined,
    }
    if (schedule) isEdit = schedule.isEdit
    if (schedule && isPlanned) {
      planned.value = schedule
      before = left?.before ?? { ...schedule, deliverOn: new Date(schedule.deliverOn), customizationid }
      delivery.choose(schedule.deliverOn)
    }
    const { enableAdvisorEditing } = emailSettings()
    const isOpen = message.editableTemplateType === 'customizable' && ['', 'revisionPending'].includes(reviewStatus)
    mayCustomize.value = !!isDuplicateHistory || (!!enableAdvisorEditing && (isOpen || isEdit))
    noteSaved()

    Object.assign(email.value, left?.words)
    delivery.choose(left?.deliverOn)
    const { contacts = [], segments = [] } = schedule ?? {}
    void recipients.load({ contacts: isDuplicateHistory ? [] : contacts, segments }, left?.recipients ?? left?.before)
    if (left ? left.words?.written : isDuplicateHistory || toSend.editCustomizable) void preview(true)
    return true
  }

  const edit = () => openModal(() => import('../customizing/EditEmail.vue'), { email: email.value! })

  /** Shows the e-mail as its recipients will see it. `atOnce` opens the word editor over it. */
  const preview = (atOnce = false) => openPreview(email.value!, mayCustomize.value ? { edit, atOnce } : undefined)

  const schedule = notTwice(async (soon?: boolean) => {
    const sendNow = !!soon
    const now = new Date()
    const problem = findProblem(email.value!, recipients.chosen, sendNow ? now : deliverOn.value, now)
    if (problem) {
      await refuse(problem)
      return delivery.renew()
    }
    const ownAddress = user.settings.profile?.email
    recipients.remove(entry => isContact(entry) && entry.email === ownAddress)
    if (recipients.isEmpty) return showAlert(texts.cannotAddSystemConatctList)
    const people = await whileLoading(async () =>
      (await recipients.areCurrent()) ? recipients.countReached(sendNow) : undefined,
    )
    if (people === undefined) return
    if (!people) return showAlert(langDoc.eCommunication.activity.history.failedMessages.maxAttempt)
    if (sendNow && !(await confirmSending(email.value!, recipients.chosen, people))) return
    if (isPlanned && !(await isCurrent(isUnsaved()))) return
    return send({ ...recipients.ids, active: true, sendNow, deliverOn: deliverOn.value })
  })

  /** Cancels the schedule as the server has it, whatever is changed on the page. */
  async function cancelScheduledMessage() {
    const { title, body } = texts.confirmAlert.cancel
    const { cancel, yes } = langDoc.eCommunication.message.previewModal.action
    if (!(await confirmAlert(title, body, noOrYes(cancel, yes))) || !(await isCurrent())) return
    const { contacts, segments, deliverOn } = planned.value!
    return send({ contacts, segments, active: false, sendNow: false, deliverOn: new Date(deliverOn) })
  }

  async function send(sending: Sending) {
    const { customizationid } = email.value!
    const wish = { ecommid, scheduleid, isDuplicateHistory, customizationid, isEdit, ...sending }
    email.value!.plannedCustomizationid = customizationid
    const { sent, answer } = (await whileLoading(() => scheduleOnce(wish, unsavedEntries()))) ?? {}
    if (!answer) return
    if (sent) return acceptSent(sent, !!answer.cspSubmission)
    if (!answer.successSubmission) return refuse(texts.feedback[scheduleid ? 'update' : 'insert'].failed)
    void showAlert(successText(sending, !!answer.cspSubmission))
    return finish()
  }

  /** An earlier try has sent the e-mail: only recipients who were added since remain. */
  function acceptSent(sent: Sending, isReviewed: boolean) {
    void showAlert(successText(sent, isReviewed))
    recipients.remove(entry => (isContact(entry) ? sent.contacts : sent.segments).includes(entry.id))
    if (recipients.isEmpty || !sent.active) return finish()
  }

  function successText({ active, sendNow }: Sending, isReviewed: boolean): string {
    const { insert, update } = texts.feedback
    if (!active) return update.cancel
    // An e-mail that is still reviewed wasn't sent, whatever the reason of the review.
    if (isReviewed && sendNow) return insert.cspReview
    if (needsReview(email.value!, recipients.chosen)) return isReviewed ? insert.cspReview : update.success
    if (sendNow) return insert.success_sendNow
    return scheduleid ? update.success : insert.success
  }

  /** Lets the server delete the preview page. */
  function dropPreview() {
    const id = email.value?.customizationid
    if (id) void emptyEmailCustomizationPreview(id)
  }

  return {
    saved,
    email,
    mayCustomize,
    preview,
    deliverOn,
    changeDelivery: delivery.change,
    recipients,
    isNew: !scheduleid,
    planned,
    isUnsaved,
    settle,
    schedule,
    cancelScheduledMessage,
    leave,
    dropPreview,
  }
}
