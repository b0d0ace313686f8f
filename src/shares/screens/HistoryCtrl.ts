/*
 * Drives the history screen. A range of days decides which shares are loaded, the stream filter
 * narrows them, and pages of 30 are cut from what is left. The loader reads the days when it runs,
 * so a new range must be set before loading. Choosing a stream leads back to the first page.
 */
import { computed } from 'vue'
import { pendoTrack } from '@/platform/analytics'
import { keptParam } from '@/session/navigation'
import { logUser } from '@/session/usageLog'
import { chooseDays, useLastMonth } from '@/ui/dates/chooseDays'
import { scheduledDayText } from '@/ui/format/schedule'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { getHistory, history } from '../ShareArticleService'
import { scrollToShare, takeLinkedShare } from './scrollToShare'
import { useStreamFilter } from './streamFilter'

const PAGE = 30

export function HistoryCtrl() {
  const days = useLastMonth(scheduledDayText)
  const showFromCount = keptParam('showFromCount', 0)
  const streams = useStreamFilter(
    () => history.value,
    () => (showFromCount.value = 0),
  )
  const all = streams.shares
  const list = useLoadedList(
    () => getHistory(...days.value),
    () => all.value,
  )

  async function openDatePicker(which: 'start' | 'end') {
    pendoTrack('View Share Stats -- AQ | Share History', {})
    const before = days.value
    const chosen = await chooseDays(before, which, scheduledDayText())
    if (!chosen || String(chosen) === String(before)) return
    // Set before the load, which reads it. If nothing comes, the old days return only while this
    // choice still stands, so a later one isn't overwritten.
    days.value = chosen
    // When nothing came, the old shares stay, and so do their days.
    if (!(await list.load()) && days.value === chosen) days.value = before
    else {
      // Unlike choosing a stream, a reset doesn't call back, so the page is set to the first one
      // separately.
      streams.reset()
      showFromCount.value = 0
    }
  }

  function turn(pages: 1 | -1) {
    showFromCount.value += pages * PAGE
    window.scrollTo({ top: 0, behavior: 'smooth' })
  }

  async function init() {
    logUser('historyPosts')
    await list.load()
    const linked = takeLinkedShare(all.value)
    if (!linked) return
    const index = all.value.indexOf(linked)
    // Rounds down to the start of a page: index 31 gives 31 - 1 = 30.
    showFromCount.value = index - (index % PAGE)
    await scrollToShare(linked)
  }

  return {
    list,
    streams,
    days,
    openDatePicker,
    shown: computed(() => all.value.slice(showFromCount.value, showFromCount.value + PAGE)),
    hasPages: computed(() => all.value.length > PAGE),
    isFirst: computed(() => showFromCount.value === 0),
    isLast: computed(() => showFromCount.value >= all.value.length - PAGE),
    turn,
    init,
  }
}
