import { computed, ref } from 'vue'
import { openers } from '@/articles/openers'
import type { CardHost } from '@/articles/types/CardHost'
import type { Share } from '@/articles/types/Share'
import { langDoc } from '@/session/LangService'
import { root } from '@/session/root'
import { logUser } from '@/session/usageLog'
import {
  currentlyDelegating,
  getApprovedNetworks,
  isApprovalRequired,
  isEnterpriseCompliance,
  isSuperAdvisor,
} from '@/session/UserData'
import { toDate } from '@/ui/format/dates'
import { scheduledDayText } from '@/ui/format/schedule'
import { useLoadedList } from '@/ui/lists/LoadedList'
import { useLongList } from '@/ui/lists/LongList'
import type { MenuItem } from '@/ui/menus/MenuItem'
import { getShares, scheduled } from '../ShareArticleService'
import { scrollToShare } from './scrollToShare'
import { useStreamFilter, type StreamChoice } from './streamFilter'
import { tellSaved } from './tellSaved'

type Standing = 'approved' | 'pending' | 'notComp'

/** How the review of a share stands; one that nobody reviews is approved. */
export function standingOf({ checkCompliance, compliant }: Share): Standing {
  if (checkCompliance || compliant === 0) return 'pending'
  return compliant === 2 ? 'notComp' : 'approved'
}

const NEIGHBOURS = 8

const MOST = 99
const capped = (count: number) => (count > MOST ? `${MOST}+` : String(count))

/** The shares that are still to go out. */
export function ScheduledCtrl(given: StreamChoice) {
  const standing = ref<Standing>()
  const streams = useStreamFilter(
    () => scheduled.value,
    given,
    () => (standing.value = undefined),
  )
  const shares = computed(() =>
    standing.value ? streams.shares.value.filter(share => standingOf(share) === standing.value) : streams.shares.value,
  )
  const list = useLongList(useLoadedList(getShares, () => shares.value))
  const host: CardHost = {
    list: 'schedule',
    allowDelete: true,
    saved: tellSaved,
    isPassed: position => position >= passed.from && position < passed.to,
  }

  // The review.

  const counts = computed(() => {
    const all = scheduled.value.map(standingOf)
    const count = (which: Standing) => all.filter(one => one === which).length
    return { approved: count('approved'), pending: count('pending'), notComp: count('notComp') }
  })
  const showScheduledFilter = computed(
    () => isEnterpriseCompliance() && counts.value.pending + counts.value.notComp > 0,
  )

  const standings = (): MenuItem[] => {
    const { sharedTerms, schedule } = langDoc
    const entry = (text: string, count: number, which?: Standing): MenuItem => ({
      text: `${text} (${which ? capped(count) : count})`,
      checked: standing.value === which,
      act: () => (standing.value = which),
    })
    const offered = (['approved', 'pending', 'notComp'] as const).filter(which => counts.value[which])
    return [
      entry(sharedTerms.all, scheduled.value.length),
      ...offered.map(which => entry(schedule[which], counts.value[which], which)),
    ]
  }

  // The calendar.

  const dayOf = ({ postTime }: Share) => scheduledDayText(toDate(postTime))
  const activeDates = computed(() => shares.value.map(dayOf))

  /** The cards above a share that was far down the list, but for its neighbours. */
  const passed = { from: 0, to: 0 }

  /** Brings a share into view, which may be far down the list. */
  async function show(share: Share | undefined) {
    if (!share) return
    const place = shares.value.indexOf(share)
    const { artDis } = list
    if (place >= artDis.totalToShow) {
      Object.assign(passed, { from: artDis.totalToShow, to: place - NEIGHBOURS })
      artDis.totalToShow = place + 1
    }
    await scrollToShare(share)
  }

  const chosenDay = ref<string>()

  function dateSelected(day: string) {
    chosenDay.value = day
    return show(shares.value.find(share => dayOf(share) === day))
  }

  async function init() {
    logUser('schedulePosts')
    if (isEnterpriseCompliance()) void Promise.all([isApprovalRequired(), getApprovedNetworks()])
    await list.load()
    await showReshared()
  }

  /** Shows the share that has just been made again; one that a link led to is opened. */
  async function showReshared() {
    const id = root.artReShareId
    const share = id && scheduled.value.find(({ sURL }) => sURL === id)
    root.artReShareId = ''
    if (!share) return
    await show(share)
    if (!share.artReShareId)
      await openers.openShareTools(share, { type: '', position: shares.value.indexOf(share) }, host)
  }

  return {
    list,
    streams,
    host,
    standings,
    showScheduledFilter,
    isNarrowed: computed(() => !shares.value.length && scheduled.value.length > 0),
    activeDates,
    chosenDay: computed(() => activeDates.value.find(day => day === chosenDay.value)),
    dateSelected,
    /** A delegate who schedules for an owner may tell them. */
    notifies: computed(() => currentlyDelegating() && isSuperAdvisor() && shares.value.length > 0),
    init,
  }
}
