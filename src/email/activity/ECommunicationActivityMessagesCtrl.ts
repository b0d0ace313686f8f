/*
 * Keeps the queued e-mails in `rows`, from which both the list and the calendar's marks and range
 * are computed. Pages are loaded on demand and added to `rows`, so the calendar knows only the
 * days loaded so far. The jumps find a row there and have the list draw far enough to scroll to
 * it. Removing an e-mail changes `rows` at once and puts the row back if the request fails.
 */
import { computed, nextTick, ref, shallowRef } from 'vue'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { upToDate } from '@/session/changes'
import { langDoc } from '@/session/LangService'
import { go } from '@/session/navigation'
import { toDate } from '@/ui/format/dates'
import { scheduledDayText } from '@/ui/format/schedule'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { useLongList } from '@/ui/lists/useLongList'
import { queuedMessages, toggleDoNotDisplayState } from '../ECommunicationData'
import { isScheduledMessageWarning } from '../messages'
import type { QueuedMessage } from '../records'
import { pushReferrerStack } from '../referrer'

const STEP = 20

/** The same e-mail may be scheduled several times, so `ecommid` isn't unique here. */
export const keyOf = ({ scheduleid, subscriptionid }: QueuedMessage) => scheduleid || subscriptionid

const dayOf = ({ scheduledDelivery }: QueuedMessage) => scheduledDayText(toDate(scheduledDelivery))

const kindOf = ({ frequency }: QueuedMessage) => (frequency === 'onetime' ? 'message-onetime' : 'message-subscribe')

/** The scheduled e-mails, in a list and in a calendar. */
export function ECommunicationActivityMessagesCtrl() {
  const rows = shallowRef<QueuedMessage[]>([])
  const total = ref(0)
  let page = 1

  // Page 1 replaces the rows and later pages are added to them. `page` moves on only after an
  // answer with messages, so a failed page is the one asked for next time.
  async function loadPage(number: number): Promise<boolean> {
    const answer = await upToDate(() => queuedMessages({ page: number, sort: 'scheduledDelivery', dir: 'desc' }))
    if (!answer?.messages) return false
    page = number
    total.value = answer.total ?? 0
    rows.value = number === 1 ? answer.messages : [...rows.value, ...answer.messages]
    return true
  }
  const loaded = useLoadedList(
    () => loadPage(1),
    () => rows.value,
  )
  const list = useLongList(loaded, {
    first: STEP,
    step: STEP,
    getNextPage: async () => ((await loadPage(page + 1)) ? 'more' : 'failed'),
    hasPages: held => held.length < total.value,
  })

  /** The class of each day in the calendar. */
  const marks = computed(() => {
    const days: Record<string, string> = {}
    for (const row of rows.value) {
      const [day, kind] = [dayOf(row), kindOf(row)]
      days[day] = (days[day] ?? kind) === kind ? kind : 'message-both'
    }
    return days
  })
  const activeDates = computed(() => Object.keys(marks.value))
  /** The days that the calendar shows. An e-mail that missed its time lies in the past. */
  const range = computed(() => {
    // The added day keeps the range from being empty when nothing is scheduled. The days are
    // sorted as text, so their format has to sort by date.
    const days = [scheduledDayText(), ...activeDates.value].sort()
    return { minDate: days[0], maxDate: days.at(-1) }
  })

  /** Scrolls to the first row that matches, even if it isn't drawn yet. */
  async function jumpTo(matches: (row: QueuedMessage) => boolean) {
    const index = rows.value.findIndex(matches)
    if (index < 0) return
    // A match at index 45 needs 46 rows drawn. The maximum keeps a list that already shows more
    // from shrinking.
    list.artDis.totalToShow = Math.max(list.artDis.totalToShow, index + 1)
    // The new rows reach the page only with Vue's next update; before that there is no element
    // with the row's key as its id.
    await nextTick()
    document.getElementById(keyOf(rows.value[index]!))?.scrollIntoView({ block: 'center' })
  }

  const jumpToMessage = (day: string) => jumpTo(row => dayOf(row) === day)
  const jumpToMissed = () => jumpTo(isScheduledMessageWarning)

  const back = () => pushReferrerStack({}, 'main.eCommunication.activity.messages')

  function editSchedule({ ecommid, subscriptionid, scheduleid, subscribableid }: QueuedMessage) {
    return subscriptionid
      ? go('main.eCommunication.subscribe', { message: { subscribableid, ecommid }, ...back() }, true)
      : go('main.eCommunication.schedule', { message: { scheduleid, ecommid }, ...back() }, true)
  }

  function revisionRequired({ scheduleid, ecommid }: QueuedMessage) {
    void showAlert(langDoc.eCommunication.message.schedule.proofPointDisposition.revisionRequiredMessage)
    return go('main.eCommunication.schedule', { message: { scheduleid, ecommid, isEdit: true }, ...back() }, true)
  }

  async function doNotDisplaySchedule(row: QueuedMessage) {
    const { title, body } = langDoc.eCommunication.activity.messages.remove
    const answers = noOrYes(langDoc.eCommunication.message.action.cancel, langDoc.sharedTerms.remove)
    if (!(await confirmAlert(title, body, answers))) return
    // The place is noted before the row goes, so that a failed request can put it back there.
    // `total` changes along with the rows because `hasPages` compares the two: 300 held of 310
    // becomes 299 of 309.
    const index = rows.value.findIndex(other => keyOf(other) === keyOf(row))
    rows.value = rows.value.filter((_, other) => other !== index)
    total.value--
    if ((await toggleDoNotDisplayState(row.scheduleid)) !== undefined) return
    rows.value = [...rows.value.slice(0, index), row, ...rows.value.slice(index)]
    total.value++
  }

  return {
    list,
    marks,
    activeDates,
    range,
    jumpToMessage,
    jumpToMissed,
    editSchedule,
    revisionRequired,
    doNotDisplaySchedule,
  }
}
