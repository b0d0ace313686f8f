import { currentLang } from '@/session/LangService'
import { isFuture, toDate } from '@/ui/format/dates'
import { scheduledClock, scheduledDate, scheduledDayText } from '@/ui/format/schedule'
import type { EmailMessage, QueuedMessage, SingleMessage, Subscription } from './records'

const isActive = (status?: string) => status?.toLowerCase() === 'active'

/** The last moment at which an e-mail may be sent: its period ends, or its approval. */
export function lastMoment({ inActiveDate, complianceExpiryDate }: SingleMessage): Date | undefined {
  const until = toDate(inActiveDate)
  const approvedUntil = toDate(complianceExpiryDate)
  return until && approvedUntil && approvedUntil < until ? approvedUntil : (until ?? approvedUntil)
}

/** Answers whether an e-mail may be sent now. */
export function validateLoadedMessage(message: SingleMessage): boolean {
  const from = toDate(message.activeDate)
  const now = new Date()
  return !!from && !!message.inActiveDate && from <= now && now <= lastMoment(message)! && isActive(message.status)
}

export const validateLoadedSubscription = ({ subscribable }: Partial<Subscription>) => isActive(subscribable?.status)

/** The e-mail's time passed during the review: the user has to choose a new one. */
export const isScheduledMessageWarning = ({
  scheduledDelivery,
  reviewStatus,
  frequency,
  holdForUserInput,
}: Pick<QueuedMessage, 'scheduledDelivery' | 'reviewStatus' | 'frequency' | 'holdForUserInput'>) =>
  holdForUserInput && frequency === 'onetime' && !!reviewStatus && (toDate(scheduledDelivery) ?? Infinity) < new Date()

/** When the user's recipients get the next e-mail of a series. Nothing: nobody gets it, or its date has passed. */
export const nextDelivery = ({
  subscriptionid,
  scheduledDelivery,
  sizeOfContacts,
  sizeOfSegments,
}: Pick<EmailMessage, 'subscriptionid' | 'scheduledDelivery' | 'sizeOfContacts' | 'sizeOfSegments'>) =>
  subscriptionid && sizeOfContacts + sizeOfSegments > 0 && isFuture(scheduledDelivery) ? scheduledDelivery : undefined

const isThisYear = (moment: string | Date) => {
  const date = toDate(moment)
  return !!date && scheduledDayText(date).slice(0, 4) === scheduledDayText().slice(0, 4)
}

/** "Mar 05 3:05pm EST"; the year appears only when it isn't the current one. */
export function formatDayTimeStr(moment: string | Date, withYear = !isThisYear(moment)): string {
  const fullDate = scheduledDate(moment)
  if (!fullDate) return ''
  const french = currentLang() === 'fr'
  const [, day, month, year] = fullDate.split(' ')
  const date = french ? fullDate : `${month} ${day} ${year}`
  return `${withYear ? date : date.replace(/ \d{4}$/, '')}${french ? ' à ' : ' '}${scheduledClock(moment)}`
}

/** The period in which an e-mail may be sent. Both dates have a year, or none has. */
export function formatWindow(...days: [from: string, until: string]): string {
  const withYear = !days.every(isThisYear)
  return days.map(day => formatDayTimeStr(day, withYear)).join(' - ')
}
