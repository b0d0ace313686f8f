/*
 * Drives the schedule screen. Shares pass through the stream filter and then the review filter;
 * the result feeds both the long list, which draws only part of its cards at first, and the
 * calendar. Leading the user to a share far down, from a link or a chosen day, raises the number
 * of drawn cards and notes which were skipped on the way. The cards learn that through the host.
 */
import { computed, ref } from 'vue'
import { openers } from '@/articles/openers'
import type { CardHost } from '@/articles/types/CardHost'
import type { Share } from '@/articles/types/Share'
import { langDoc } from '@/session/LangService'
import { keptParam, routeParams } from '@/session/navigation'
import { logUser } from '@/session/usageLog'
import {
  currentlyDelegating,
  getApprovedNetworks,
  isApprovalRequired,
  isEnterpriseCompliance,
  isSuperAdvisor,
} from '@/session/UserData'
import { toDate } from '@/ui/format/dates'
import { scheduledDayText, scheduledWeekday } from '@/ui/format/schedule'
import { lateFocus } from '@/ui/lateFocus'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { useLongList } from '@/ui/lists/useLongList'
import { choicesOf, type MenuItem } from '@/ui/menus/MenuItem'
import { getShares, scheduled } from '../ShareArticleService'
import { scrollToShare, takeLinkedShare } from './scrollToShare'
import { useStreamFilter } from './streamFilter'
import { tellSaved } from './tellSaved'

const reviewStates = ['approved', 'pending', 'notComp'] as const
type ReviewState = (typeof reviewStates)[number]

/** A share without a review counts as approved. */
export function reviewStateOf({ checkCompliance, compliant }: Share): ReviewState {
  // The check comes first, so a share with `checkCompliance` is pending even when `compliant` is
  // 2.
  if (checkCompliance || compliant === 0) return 'pending'
  return compliant === 2 ? 'notComp' : 'approved'
}

/** So many cards above a share that the user is led to are drawn with it. */
const NEIGHBOURS = 8

const MOST = 99
/**
 * 99 stays "99", and 100 becomes "99+".
 */
const capped = (count: number) => (count > MOST ? `${MOST}+` : String(count))

export function ScheduledCtrl() {
  const reviewState = keptParam<ReviewState | undefined>('reviewState', undefined)
  const streams = useStreamFilter(
    () => scheduled.value,
    () => (reviewState.value = undefined),
  )
  // Choosing a stream clears the review state, but choosing a review state keeps the stream, so
  // the two can be combined in that order.
  const shares = computed(() =>
    reviewState.value
      ? streams.shares.value.filter(share => reviewStateOf(share) === reviewState.value)
      : streams.shares.value,
  )
  const list = useLongList(useLoadedList(getShares, () => shares.value))
  const host: CardHost = {
    list: 'schedule',
    saved: tellSaved,
    // `from` is included and `to` isn't, so the initial 0 and 0 match no card. `passed`, `dayOf`
    // and `chosenDay` are declared further down, which works because nothing calls these functions
    // during the setup.
    isPassed: position => position >= passed.from && position < passed.to,
    marked: share => (dayOf(share) === chosenDay.value ? scheduledWeekday(share.postTime) : undefined),
  }

  // The filter by review.

  const showScheduledFilter = computed(
    () => isEnterpriseCompliance() && scheduled.value.some(share => reviewStateOf(share) !== 'approved'),
  )

  function reviewChoices(): MenuItem[] {
    // Counted over the whole schedule, whatever stream is chosen. States without shares are left
    // out of the menu.
    const states = scheduled.value.map(reviewStateOf)
    const offered = reviewStates.flatMap(value => {
      const count = states.filter(state => state === value).length
      return count ? { value, text: `${langDoc.schedule[value]} (${capped(count)})` } : []
    })
    const all = { value: undefined, text: `${langDoc.sharedTerms.all} (${states.length})` }
    return choicesOf([all, ...offered], reviewState.value, state => (reviewState.value = state))
  }

  // The calendar.

  const dayOf = ({ postTime }: Share) => scheduledDayText(toDate(postTime))
  // Has one entry for each share, at the same index and with repeated days, so an index found here
  // can be used in `shares`.
  const activeDates = computed(() => shares.value.map(dayOf))

  /** The cards that were skipped on the way to a share far down the list. */
  const passed = { from: 0, to: 0 }

  async function show(share: Share | undefined) {
    if (!share) return
    const index = shares.value.indexOf(share)
    const { artDis } = list
    if (index >= artDis.totalToShow) {
      // Must be noted before the total is raised. With 10 cards drawn and the share at index 40,
      // cards 10 to 31 count as passed, 32 to 40 don't, and the total becomes 41. For index 12,
      // `to` is 4, which is below `from`, so no card is passed.
      Object.assign(passed, { from: artDis.totalToShow, to: index - NEIGHBOURS })
      artDis.totalToShow = index + 1
    }
    return scrollToShare(share)
  }

  const chosenDay = ref<string>()

  /** The focus goes to the first card of the day, so that screen readers read it. */
  async function dateSelected(day: string) {
    const focus = lateFocus()
    chosenDay.value = day
    // Finds the first share of the day. A day without shares gives index -1, hence no share and no
    // card.
    const card = await show(shares.value[activeDates.value.indexOf(day)])
    focus(card, { preventScroll: true })
  }

  async function init() {
    logUser('schedulePosts')
    // Not awaited, so that the list doesn't wait for these.
    if (isEnterpriseCompliance()) void Promise.all([isApprovalRequired(), getApprovedNetworks()])
    await list.load()
    const linked = takeLinkedShare(scheduled.value)
    if (!linked) return
    await show(linked)
    // What the user has just saved is only shown.
    if (!routeParams().isJustSaved)
      await openers.openShareTools(linked, { type: '', position: shares.value.indexOf(linked) }, host)
  }

  return {
    list,
    streams,
    host,
    reviewState,
    reviewChoices,
    showScheduledFilter,
    isNarrowed: computed(() => !shares.value.length && scheduled.value.length > 0),
    activeDates,
    chosenDay: computed(() => activeDates.value.find(day => day === chosenDay.value)),
    dateSelected,
    /** Delegates can e-mail the owner about the shares that they schedule. */
    canNotifyOwner: computed(() => currentlyDelegating() && isSuperAdvisor() && shares.value.length > 0),
    init,
  }
}
