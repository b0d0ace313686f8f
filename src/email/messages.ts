import { currentLang } from '@/session/LangService'
import { toDate } from '@/ui/format/dates'
import { scheduledClock, scheduledDate, scheduledDayText } from '@/ui/format/schedule'
import type { QueuedMessage, SingleMessage, Subscription } from './records'

const isActive = (status?: string) => status?.toLowerCase() === 'active'

/** Whether an e-mail may be sent today. */
export function validateLoadedMessage(message: SingleMessage): boolean {
  const { activeDate, inActiveDate, complianceExpiryDate, status } = message
  const [from, until, reviewedUntil] = [activeDate, inActiveDate, complianceExpiryDate].map(toDate)
  const now = new Date()
  return !!from && !!until && from <= now && now <= until && !(reviewedUntil && reviewedUntil < now) && isActive(status)
}

export const validateLoadedSubscription = ({ subscribable }: Partial<Subscription>) => isActive(subscribable?.status)

/** Its time passed while it waited for the review: the person has to choose another one. */
export const isScheduledMessageWarning = ({
  scheduledDelivery,
  reviewStatus,
  frequency,
  holdForUserInput,
}: Pick<QueuedMessage, 'scheduledDelivery' | 'reviewStatus' | 'frequency' | 'holdForUserInput'>) =>
  holdForUserInput && frequency === 'onetime' && !!reviewStatus && (toDate(scheduledDelivery) ?? Infinity) < new Date()

const isThisYear = (moment: string | Date) => {
  const date = toDate(moment)
  return !!date && scheduledDayText(date).slice(0, 4) === scheduledDayText().slice(0, 4)
}

/** Day and time of an e-mail, the year only when it isn't the present one: "Mar 05 3:05pm EST". */
export function formatDayTimeStr(moment: string | Date, withYear = !isThisYear(moment)): string {
  const whole = scheduledDate(moment)
  if (!whole) return ''
  const french = currentLang() === 'fr'
  const [, day, month, year] = whole.split(' ')
  const date = french ? whole : `${month} ${day} ${year}`
  return `${withYear ? date : date.replace(/ \d{4}$/, '')}${french ? ' à ' : ' '}${scheduledClock(moment)}`
}

/** From when until when an e-mail may be sent: either day has its year when the other one needs it. */
export function formatWindow(...days: [from: string, until: string]): string {
  const withYear = !days.every(isThisYear)
  return days.map(day => formatDayTimeStr(day, withYear)).join(' - ')
}
