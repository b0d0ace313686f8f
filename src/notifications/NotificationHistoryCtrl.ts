/*
 * Loads the notifications of a chosen period and turns them into cards for a long list.
 * `loadSince` sets the period and starts the load; the loader then fetches, filters and sorts, and
 * `cardOf` builds each card. The shares are fetched along with the notifications, because `cardOf`
 * looks in `scheduled` for articles that the user has already shared. Each card can carry its own
 * opener, which `follow` runs.
 */
import { computed } from 'vue'
import { getArticlePermissions } from '@/articles/content/permissions'
import type { CardItem } from '@/articles/types/CardItem'
import { langDoc } from '@/session/LangService'
import { keptParam } from '@/session/navigation'
import { root } from '@/session/root'
import { user } from '@/session/UserData'
import { getShares, scheduled } from '@/shares/lists'
import { toDate, type DateValue } from '@/ui/format/dates'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { useLongList } from '@/ui/lists/useLongList'
import { choicesOf } from '@/ui/menus/MenuItem'
import { actionOf, kindOf } from './kinds'
import type { Notification } from './Notification'
import { clickNotification, getAllActiveNotifications, getArticle, getNotice } from './NotificationService'

interface HistoryCard extends CardItem {
  /** What its button does. */
  open?(): unknown
}

const isEmail = ({ type }: Notification) => type === 'Email Template'
/**
 * A missing date counts as 0, the start of 1970. A notification without a start date therefore
 * counts as started and sorts as the oldest.
 */
const timeOf = (date: DateValue) => toDate(date)?.getTime() ?? 0

const ALL = 0
const VERY_LONG = 99_999

function daysBack(days: number) {
  const date = new Date()
  // Zero days means all, so it becomes 99,999 days, about 273 years. `setDate` carries over into
  // earlier months: 30 days before 10 March is day -20, which is 8 February in a year without a
  // leap day.
  date.setDate(date.getDate() - (days || VERY_LONG))
  return date
}

function cardOf(notification: Notification): HistoryCard {
  const { buttonUrl, nid, sysGenNotification } = notification
  if (kindOf(notification).hasArticle) {
    // Once the user has shared the article, its card shows the share.
    const share = scheduled.value.find(share => share.nid === nid)
    const article = share ? { ...share, campaignNotification: true } : getArticle(notification)
    return getArticlePermissions({ ...article, notification: true })
  }
  // Closing has been done in the feed.
  const action = buttonUrl === 'close' ? undefined : actionOf(notification)
  // The order matters, as later fields win: the words of the notice replace those of the article,
  // and the label of the action replaces the one for the feed. Without an action the label is
  // undefined and the card has no button.
  return {
    ...(sysGenNotification && getArticle(notification)),
    ...getNotice(notification),
    buttonLabel: action?.text,
    open: action?.open,
  }
}

export function NotificationHistoryCtrl() {
  // Opening the history puts out the dot that new reactions have set.
  root.sysGenNotification = false
  const sinceDays = keptParam('sinceDays', 30)

  const loaded = useLoadedList(async (days: number): Promise<HistoryCard[] | undefined> => {
    const since = daysBack(days)
    const [haveShares, all] = await Promise.all([getShares(), getAllActiveNotifications(since)])
    // If either answer is missing, the load counts as failed rather than as an empty history.
    if (!haveShares || !all) return undefined
    const mayEmail = !!user.settings.entTools?.allowECommunication
    // A notification that ended within the period stays, one that ended before it goes, and so
    // does one that hasn't started. E-mails sort last because false counts as 0 and true as 1;
    // within both groups the newest start comes first.
    return all
      .filter(({ endDate }) => !endDate || timeOf(endDate) > since.getTime())
      .filter(({ startDate }) => timeOf(startDate) < Date.now())
      .filter(notification => mayEmail || !isEmail(notification))
      .sort((a, b) => Number(isEmail(a)) - Number(isEmail(b)) || timeOf(b.startDate) - timeOf(a.startDate))
      .map(cardOf)
  })
  const list = useLongList(loaded)

  async function loadSince(days: number) {
    const before = sinceDays.value
    sinceDays.value = days
    // A failed load brings the former period back, but only if no other was chosen meanwhile. If
    // 90 fails after 30, it is 30 again; if 365 was chosen during the wait, 365 stays.
    if (!(await list.load(days)) && sinceDays.value === days) sinceDays.value = before
  }

  const periods = () => {
    const { all, ninetyDays, thirtyDays, year } = langDoc.controller
    return [
      { value: 30, text: thirtyDays },
      { value: 90, text: ninetyDays },
      { value: 365, text: year },
      { value: ALL, text: all },
    ]
  }
  // The period has to be one of the values in `periods`, or there is no text to find. "All" stands
  // alone, without the word for "past" before it.
  const getSinceDaysTxt = computed(() => {
    const { text } = periods().find(({ value }) => value === sinceDays.value)!
    return sinceDays.value === ALL ? text : `${langDoc.controller.past} ${text}`
  })
  const periodChoices = () => choicesOf(periods(), sinceDays.value, loadSince)

  function follow(_url: string, card: HistoryCard) {
    // The click is reported without waiting, so a slow server doesn't hold up the button.
    void clickNotification(card)
    return card.open?.()
  }

  return { list, sinceDays, loadSince, getSinceDaysTxt, periodChoices, follow }
}
