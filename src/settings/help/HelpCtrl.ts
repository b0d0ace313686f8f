import { computed } from 'vue'
import { limitCards } from '@/feed/sections/sections'
import { logUser } from '@/session/usageLog'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { getHelpArticles } from './HelpArticles'

const MOST_CARDS = 18
/** A page with more articles has a button back to the top. */
const SHORT = 6

/** All help sections, or the one called `streamName`. */
export function HelpCtrl(streamName = '') {
  const list = useLoadedList(getHelpArticles)
  const chosen = computed(() => list.entries.value.find(({ title }) => title === streamName))
  const sections = computed(() =>
    list.entries.value.map(({ articles, ...section }) => ({
      ...section,
      cards: articles.slice(0, limitCards(section.stream)),
    })),
  )
  const cards = computed(() => chosen.value?.articles.slice(0, MOST_CARDS) ?? [])

  async function init() {
    await list.load(!streamName)
    logUser('helpArticleStreams', chosen.value?.stream.sid ?? 'All')
  }

  return {
    list,
    sections,
    chosen,
    cards,
    /** Without articles the page answers the usual questions. */
    useOldHelpSection: computed(() => list.phase.value === 'ready' && !list.entries.value.length),
    isLong: computed(
      () => (chosen.value ? [chosen.value] : list.entries.value).flatMap(s => s.articles).length > SHORT,
    ),
    init,
  }
}
