import { langDoc } from '@/session/LangService'
import { mayGoOn } from '@/session/meanwhile'
import { sameRecipients } from '../comparing'
import { getScheduled, queuedMessages, type ScheduleWish } from '../ECommunicationData'
import type { ScheduledMessage } from '../records'

/** A schedule as the server has it. */
export interface Plan extends ScheduledMessage {
  /** Its time hasn't come: it can still be changed. */
  isWaiting: boolean
}

/** Null: the schedule was cancelled; nothing: the server can't be asked. */
export async function readPlan(scheduleid: string): Promise<Plan | null | undefined> {
  const [queue, found] = await Promise.all([queuedMessages({ page: 1 }), getScheduled(scheduleid)])
  if (!queue?.messages || found === undefined) return undefined
  if (!found?.schedule.active) return null
  return { ...found, isWaiting: queue.messages.some(row => row.scheduleid === scheduleid) }
}

export type Content = Pick<ScheduleWish, 'contacts' | 'segments' | 'deliverOn' | 'customizationid'>

const MINUTE = 60_000

/** Whether a schedule has these words, recipients and time. "Send Soon" leaves the time as it was. */
export const hasContent = ({ schedule, customization }: ScheduledMessage, content: Content) =>
  sameRecipients(schedule, content) &&
  (customization?.customizationid ?? '') === content.customizationid &&
  Math.abs(Date.parse(schedule.deliverOn) - new Date(content.deliverOn).getTime()) < MINUTE

interface Changing {
  /** What the schedule holds as far as the page knows: as it was loaded, and as the page may have changed it. */
  known: Content[]
  /** Why it can't be changed any more. */
  whyOver(plan: Plan | null): string
  /** Shows what the server has. */
  show(plan: Plan | null): unknown
  /** The user decides whether their version replaces that of another page. */
  asks: boolean
}

/** Whether a planned e-mail may be changed: other pages may have changed it, and it goes out at its time. */
export function mayChange(scheduleid: string, { known, whyOver, show, asks }: Changing) {
  const texts = langDoc.eCommunication.message.changedElsewhere
  const plan = {
    name: `e-mail ${scheduleid}`,
    read: () => readPlan(scheduleid),
    isSame: (now: Plan) => known.some(content => hasContent(now, content)),
    isOut: ({ isWaiting }: Plan) => !isWaiting,
  }
  return mayGoOn(plan, {
    texts: { changed: texts.changed, gone: whyOver, out: whyOver },
    question: asks ? texts : undefined,
    show,
  })
}
