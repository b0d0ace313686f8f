import { computed, ref } from 'vue'
import { pendoTrack } from '@/platform/analytics'
import { root } from '@/session/root'
import { logUser } from '@/session/usageLog'
import { openModal } from '@/ui/dialogs/modals'
import { dayText } from '@/ui/format/dates'
import { useLoadedList } from '@/ui/lists/LoadedList'
import { getHistory, history } from '../ShareArticleService'
import { scrollToShare } from './scrollToShare'
import { useStreamFilter, type StreamChoice } from './streamFilter'

const PAGE = 30

function monthAgo() {
  const date = new Date()
  date.setMonth(date.getMonth() - 1)
  return dayText(date)
}

/** What went out between two days, a page at a time. */
export function HistoryCtrl(given: StreamChoice) {
  const startDate = ref(monthAgo())
  const endDate = ref(dayText(new Date()))
  const showFromCount = ref(0)
  const streams = useStreamFilter(
    () => history.value,
    given,
    () => (showFromCount.value = 0),
  )
  const all = streams.shares
  const list = useLoadedList(
    () => getHistory(startDate.value, endDate.value),
    () => all.value,
  )

  async function openDatePicker(which: 'start' | 'end') {
    pendoTrack('View Share Stats -- AQ | Share History', {})
    const date = which === 'start' ? startDate : endDate
    const day = await openModal(() => import('@/ui/dates/DayModal.vue'), {
      day: date.value,
      minDate: which === 'end' ? startDate.value : undefined,
      maxDate: which === 'start' ? endDate.value : new Date(),
    })
    if (!day || day === date.value) return
    const before = date.value
    date.value = day
    // Figures never stand under days that they aren't about.
    if (!(await list.load()) && date.value === day) date.value = before
    else {
      streams.reset()
      showFromCount.value = 0
    }
  }

  function turn(pages: 1 | -1) {
    showFromCount.value += pages * PAGE
    window.scrollTo({ top: 0, behavior: 'smooth' })
  }

  /** A link may be about one of them, on whichever page that is. */
  async function showAskedFor() {
    const id = root.artReShareId
    root.artReShareId = ''
    const place = id ? all.value.findIndex(({ sURL }) => sURL === id) : -1
    if (place < 0) return
    showFromCount.value = place - (place % PAGE)
    await scrollToShare(all.value[place]!)
  }

  async function init() {
    logUser('historyPosts')
    await list.load()
    await showAskedFor()
  }

  return {
    list,
    streams,
    startDate,
    endDate,
    openDatePicker,
    shown: computed(() => all.value.slice(showFromCount.value, showFromCount.value + PAGE)),
    hasPages: computed(() => all.value.length > PAGE),
    isFirst: computed(() => showFromCount.value === 0),
    isLast: computed(() => showFromCount.value >= all.value.length - PAGE),
    turn,
    init,
  }
}
