import { computed, reactive, ref } from 'vue'
import { notTwice } from '@/platform/notTwice'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { user } from '@/session/UserData'
import { openModal } from '@/ui/dialogs/modals'
import { toDate } from '@/ui/format/dates'
import { changeMoment, type MomentChange } from '@/ui/format/schedule'
import { labelled } from '@/ui/format/texts'
import type { CustomEmail } from '../customizing/CustomEmail'
import { toWords } from '../customizing/slots'
import {
  emptyEmailCustomizationPreview,
  getCommunication,
  getScheduled,
  type ScheduleWish,
} from '../ECommunicationData'
import { validateLoadedMessage } from '../messages'
import { openPreview } from '../preview/openPreview'
import { isActive, MOST_CONTACTS, useRecipients } from '../recipients/useRecipients'
import type { Schedule, ScheduledMessage } from '../records'
import type { Referrers } from '../referrer'
import { unsaved, unsavedKey } from '../unsaved'
import { defaultDelivery } from './delivery'
import { useScheduling } from './scheduleOnce'
import { useSubject } from './useSubject'

/** What is to be sent: an e-mail of the library, or one that has been scheduled before. */
export interface ToSend {
  ecommid: string
  scheduleid?: string
  /** It went out already, and is to go out again. */
  isDuplicateHistory?: boolean
  /** The review has sent it back. */
  isEdit?: boolean
  /** The person wants to put words of their own into it. */
  editCustomizable?: boolean
}

type Found = Partial<ScheduledMessage> & Pick<ScheduledMessage, 'message'>
type Sending = Pick<ScheduleWish, 'contacts' | 'segments' | 'active' | 'sendNow' | 'deliverOn'>

/** Sends one e-mail of the library, when the person wants it to go out. */
export function ECommunicationScheduleCtrl(toSend: ToSend, referrer?: Referrers | null) {
  const { ecommid, scheduleid, isDuplicateHistory } = toSend
  const texts = computed(() => langDoc.eCommunication.message.schedule)
  const settings = user.settings.entTools?.eCommunicationSettings ?? {}

  const email = ref<CustomEmail>()
  const mayCustomize = ref(false)
  const deliverOn = ref(defaultDelivery())
  const recipients = reactive(useRecipients())
  const keptAs = unsavedKey(ecommid, scheduleid ?? '')
  let isEdit = !!toSend.isEdit
  /** As it waits already; one that goes out again is a new one. */
  const planned = ref<Schedule>()

  /** What is settled beside the recipients. */
  const settled = () => `${email.value!.customizationid} ${deliverOn.value.getTime()}`
  let before = ''
  /** Words wait for the e-mail to be saved: only then does the review see them. */
  function hasNewWords() {
    const { saved, written } = unsaved(keptAs)
    return !!written || !!saved?.customizationid
  }

  const subject = useSubject<Found>(
    {
      id: ecommid,
      find: scheduleid ? () => getScheduled(scheduleid) : findInLibrary,
      isValid: ({ message }) => validateLoadedMessage(message),
      refusal: () => texts.value.feedback.invalidEmail,
      take,
      isChanged: () => recipients.isChanged() || settled() !== before || hasNewWords(),
      keptAs,
      choice: () =>
        recipients.phase === 'ready'
          ? { recipients: recipients.ids, deliverOn: deliverOn.value.toISOString() }
          : undefined,
    },
    referrer,
  )

  async function findInLibrary() {
    const message = await getCommunication(ecommid, user.settings.disObj?.lang)
    return message && { message }
  }

  async function take({ message, schedule, customization }: Found) {
    const { customizationid = '', reviewStatus = '', subject, collection } = customization ?? {}
    email.value = {
      ecommid,
      message,
      customizationid,
      subject: subject || message.Subject,
      words: toWords(collection),
      isCopy: isDuplicateHistory,
      keptAs,
    }
    if (schedule) isEdit = schedule.isEdit
    if (schedule && !isDuplicateHistory) {
      planned.value = schedule
      deliverOn.value = toDate(schedule.deliverOn) ?? deliverOn.value
    }
    const isOpen = message.editableTemplateType === 'customizable' && ['', 'revisionPending'].includes(reviewStatus)
    mayCustomize.value = !!isDuplicateHistory || (!!settings.enableAdvisorEditing && (isOpen || isEdit))
    before = settled()
    const { choice, saved, written } = unsaved(keptAs)
    Object.assign(email.value, saved)
    const chosen = toDate(choice?.deliverOn)
    if (chosen && chosen > new Date()) deliverOn.value = chosen
    if (written || (!saved && (isDuplicateHistory || toSend.editCustomizable))) void preview(true)

    const { contacts = [], segments = [] } = schedule ?? {}
    await recipients.load({ contacts: isDuplicateHistory ? [] : contacts, segments }, choice?.recipients)
  }

  const edit = () => openModal(() => import('../customizing/EditEmail.vue'), { email: email.value! })

  /** Shows the e-mail as it will go out. Who may change its words can go on to them, or asks for them `atOnce`. */
  const preview = (atOnce = false) => openPreview(email.value!, mayCustomize.value ? { edit, atOnce } : undefined)

  const changeDelivery = (change: MomentChange) => (deliverOn.value = changeMoment(deliverOn.value, change))

  /** Why it can't go out at a moment. */
  function findProblem(moment: Date, now: Date): string | undefined {
    const { moreThan50Contacts, emptySelection, passedInactiveDate, passedCurrentDate } = texts.value.feedback
    if (recipients.chosen.contacts.length > MOST_CONTACTS) return moreThan50Contacts
    if (recipients.isEmpty) return emptySelection
    if (moment > (toDate(email.value!.message.inActiveDate) ?? Infinity)) return passedInactiveDate
    return moment < now ? passedCurrentDate : undefined
  }

  /** Nobody writes to the address that the e-mails come from. */
  function leaveOutSender() {
    const { contacts, segments } = recipients.chosen
    const own = user.settings.profile?.email
    recipients.chosen = { segments, contacts: contacts.filter(contact => contact.email !== own) }
  }

  /** What has gone out can't be taken back: one sees what it is, and to how many it goes. */
  function askToSend() {
    const { action, delivery } = texts.value
    const { contacts, segments } = recipients.chosen
    const lists = segments.filter(({ isPublished }) => isPublished)
    const people = contacts.filter(isActive).length
    const to = [
      ...lists.map(({ name, memberCount }) => `${name} (${memberCount})`),
      ...(people ? [`${langDoc.eCommunication.contact.pageTitle.list} (${people})`] : []),
    ].join(', ')
    const body = `${email.value!.subject}\n\n${labelled(delivery.recipients, to)}`
    return confirmAlert(delivery.soon, body, noOrYes(action.cancel, delivery.soon))
  }

  const schedule = notTwice(async (soon?: boolean) => {
    const sendNow = !!soon
    const now = new Date()
    const problem = findProblem(sendNow ? now : deliverOn.value, now)
    if (problem) return showAlert(problem)
    leaveOutSender()
    if (recipients.isEmpty) return showAlert(texts.value.cannotAddSystemConatctList)
    if (!(await whileLoading(recipients.reachesSomebody)))
      return showAlert(langDoc.eCommunication.activity.history.failedMessages.maxAttempt)
    if (sendNow && !(await askToSend())) return
    return send({ ...recipients.ids, active: true, sendNow, deliverOn: deliverOn.value })
  })

  /** Takes it back as it was planned, whatever has been changed on the screen since. */
  async function cancelScheduledMessage() {
    const { title, body } = texts.value.confirmAlert.cancel
    const { cancel, yes } = langDoc.eCommunication.message.previewModal.action
    if (!(await confirmAlert(title, body, noOrYes(cancel, yes)))) return
    const { contacts, segments, deliverOn } = planned.value!
    return send({ contacts, segments, active: false, sendNow: false, deliverOn: new Date(deliverOn) })
  }

  const scheduleOnce = useScheduling({ scheduleid, isDuplicateHistory }, keptAs)

  async function send(sending: Sending) {
    const { customizationid } = email.value!
    const outcome = await whileLoading(() => scheduleOnce({ ecommid, customizationid, isEdit, ...sending }))
    if (outcome?.gone) return acceptGone(outcome.gone)
    if (!outcome?.answer) return
    const { insert, update } = texts.value.feedback
    const { cspSubmission, successSubmission } = outcome.answer
    if (!successSubmission) return showAlert((scheduleid ? update : insert).failed)
    void showAlert(outcomeOf(sending, !!cspSubmission))
    return subject.finish()
  }

  /** It went out with a former try. Whoever has been chosen since still waits for it. */
  function acceptGone(gone: Sending) {
    void showAlert(outcomeOf(gone, false))
    const { contacts, segments } = recipients.chosen
    recipients.chosen = {
      contacts: contacts.filter(({ id }) => !gone.contacts.includes(id)),
      segments: segments.filter(({ id }) => !gone.segments.includes(id)),
    }
    if (recipients.isEmpty || !gone.active) return subject.finish()
  }

  function outcomeOf({ active, sendNow }: Sending, isReviewed: boolean): string {
    const { insert, update } = texts.value.feedback
    if (!active) return update.cancel
    if (isWithinReview()) return isReviewed ? insert.cspReview : update.success
    if (sendNow) return insert.success_sendNow
    return scheduleid ? update.success : insert.success
  }

  /** The organisation looks at words of one's own when they go to many people. */
  function isWithinReview() {
    const { advisorEditingReviewEngine: engine, advisorEditingReviewMinimumRecipients: least } = settings
    const { contacts, segments } = recipients.chosen
    const many = segments.reduce((sum, { memberCount }) => sum + memberCount, contacts.length)
    return engine === 'zozivido' && !!email.value!.customizationid && !!least && many >= least
  }

  /** Nobody looks at its words any more. */
  function dropPreview() {
    const id = email.value?.customizationid
    if (id) void emptyEmailCustomizationPreview(id)
  }

  return {
    ...subject,
    email,
    mayCustomize,
    preview,
    deliverOn,
    changeDelivery,
    recipients,
    /** What it says on the button: a new one is scheduled, another saved. */
    isNew: !scheduleid,
    planned,
    schedule,
    cancelScheduledMessage,
    dropPreview,
  }
}
