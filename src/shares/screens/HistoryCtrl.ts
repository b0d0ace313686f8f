import { computed, ref } from 'vue'
import { cardsInView, scrollBackTo, type CardInView } from '@/articles/grid/scrollPosition'
import { pendoTrack } from '@/platform/analytics'
import { root } from '@/session/root'
import { logUser } from '@/session/usageLog'
import { chooseDays, useLastMonth, type Days } from '@/ui/dates/chooseDays'
import { scheduledDayText } from '@/ui/format/schedule'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { getHistory, history } from '../ShareArticleService'
import { scrollToShare } from './scrollToShare'
import { useStreamFilter, type StreamChoice } from './streamFilter'

const PAGE = 30

/** How the user left the history: the browser's "back" shows it like that again. */
let left: { visit?: number; days: Days; streams: StreamChoice; showFromCount: number; cards: CardInView[] } | undefined

/** `visit` is the same number when the user comes back by the browser's "back". */
export function HistoryCtrl(given: StreamChoice, visit?: number) {
  const place = visit && left?.visit === visit ? left : undefined
  const days = useLastMonth(place?.days, scheduledDayText)
  const showFromCount = ref(place?.showFromCount ?? 0)
  const streams = useStreamFilter(
    () => history.value,
    place?.streams ?? given,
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
    days.value = chosen
    // When nothing came, the old shares stay, and so do their days.
    if (!(await list.load()) && days.value === chosen) days.value = before
    else {
      streams.reset()
      showFromCount.value = 0
    }
  }

  function turn(pages: 1 | -1) {
    showFromCount.value += pages * PAGE
    window.scrollTo({ top: 0, behavior: 'smooth' })
  }

  /** Goes to the page with the share that a link has led to. */
  async function showLinkedShare() {
    const id = root.artReShareId
    root.artReShareId = ''
    const index = id ? all.value.findIndex(({ sURL }) => sURL === id) : -1
    if (index < 0) return
    showFromCount.value = index - (index % PAGE)
    await scrollToShare(all.value[index]!)
  }

  async function init() {
    logUser('historyPosts')
    await list.load()
    if (place) await scrollBackTo(place.cards)
    await showLinkedShare()
  }

  function keepPlace() {
    left = {
      visit,
      days: days.value,
      streams: streams.chosen(),
      showFromCount: showFromCount.value,
      cards: cardsInView(),
    }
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
    keepPlace,
    init,
  }
}
