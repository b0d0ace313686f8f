import { confirmAlert, noOrYes } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { formatNumber, labelled } from '@/ui/format/texts'
import type { CustomEmail } from '../customizing/CustomEmail'
import { emailSettings } from '../emailSettings'
import { lastMoment } from '../messages'
import { isActive } from '../recipients/audience'
import { MOST_CONTACTS, type Recipients } from '../recipients/useRecipients'

/** Answers why an e-mail can't go out at this moment, if it can't. */
export function findProblem(
  { message }: CustomEmail,
  { contacts, segments }: Recipients,
  moment: Date,
  now: Date,
): string | undefined {
  const texts = langDoc.eCommunication.message.schedule.feedback
  if (contacts.length > MOST_CONTACTS) return texts.moreThan50Contacts
  if (!contacts.length && !segments.length) return texts.emptySelection
  if (moment > (lastMoment(message) ?? Infinity)) return texts.passedInactiveDate
  return moment < now ? texts.passedCurrentDate : undefined
}

/** Asks before an e-mail is sent at once, which can't be undone: shows its subject and how many people get it. */
export function confirmSending({ subject }: CustomEmail, { contacts, segments }: Recipients, people: number) {
  const { action, delivery } = langDoc.eCommunication.message.schedule
  const to = [
    ...segments.filter(isActive).map(({ name }) => name),
    ...(contacts.some(isActive) ? [langDoc.eCommunication.contact.pageTitle.list] : []),
  ]
  const question = `${subject}\n\n${labelled(`${delivery.recipients} (${formatNumber(people)})`, to.join(', '))}`
  return confirmAlert(delivery.soon, question, noOrYes(action.cancel, delivery.soon))
}

/** The organisation reviews customised e-mails to many people. */
export function needsReview({ customizationid }: CustomEmail, { contacts, segments }: Recipients): boolean {
  const { advisorEditingReviewEngine: engine, advisorEditingReviewMinimumRecipients: minimum } = emailSettings()
  const people = segments.reduce((sum, { memberCount }) => sum + memberCount, contacts.length)
  return engine === 'zozivido' && !!customizationid && !!minimum && people >= minimum
}
