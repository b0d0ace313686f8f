import { useMediaQuery } from '@vueuse/core'
import { computed, ref, watch } from 'vue'
import * as Articles from '@/articles/content/Articles'
import * as RSSService from '@/articles/content/RSSService'
import type { Article } from '@/articles/types/Article'
import { isAutoPostEnrolled } from '@/interests/streams/enrolment'
import { deployment } from '@/platform/deployment'
import { root } from '@/session/root'
import type { Stream } from '@/session/types/Stream'
import { checkFeedsAllowed, user } from '@/session/UserData'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { isCurated, isInterestStream } from './streams'

/** Room for two columns of cards, not for three. */
const compact = useMediaQuery('(max-width: 1275px)')
const columnsNow = () => (root.isTablet || (compact.value && !deployment.app) ? 2 : 3)

/** How many cards of a stream its section shows: whole rows of them. */
export function limitCards({ sectionCount }: Partial<Stream>, columns = columnsNow()): number {
  if (!user.settings.entTools) return columns
  if (sectionCount) return sectionCount * columns
  return root.isTablet ? 4 : 6
}

/** A followed stream without articles says why, where that can be said. */
const showStream = (stream: Stream, cards: Article[] | undefined) =>
  stream.checked &&
  !!cards &&
  (cards.length > 0 || isInterestStream(stream) || isAutoPostEnrolled(stream.sid) || isCurated(stream))

const FIRST_SECTIONS = 1
const CARDS_OF_FEED = 3

export interface Section {
  stream: Stream
  cards: Article[]
}

/** All streams, each with a section of its own, and after them the person's RSS feeds. */
export function useFeedSections() {
  /** The first row has been drawn: it comes sooner on a slow phone when the rest of its section waits for it. */
  const begun = ref(false)
  const cardsOf = (stream: Stream, list: Article[]) => list.slice(0, begun.value ? limitCards(stream) : columnsNow())

  const sections = computed<Section[]>(() => {
    const streams = Articles.getArticleOrder() ?? []
    const lists = Articles.loadArticles() ?? {}
    return [...streams.filter(stream => stream.isPinned), ...streams.filter(stream => !stream.isPinned)]
      .filter(stream => showStream(stream, lists[stream.sid]))
      .map(stream => ({ stream, cards: cardsOf(stream, lists[stream.sid]!) }))
  })
  const showRest = () => void (begun.value = true)
  if (sections.value.length) showRest()
  else watch(sections, () => requestAnimationFrame(() => setTimeout(showRest)), { once: true })

  /** Sections are drawn as the person comes to them. */
  const sectionsToShow = ref(FIRST_SECTIONS)
  const moreSections = computed(() => sectionsToShow.value < sections.value.length)
  const loadMoreSections = async () => void sectionsToShow.value++

  const feeds = useLoadedList(async (reload: boolean) => {
    const lists = await RSSService.getArticles(reload)
    return lists && (user.settings.RSS ?? []).map(feed => ({ feed, cards: lists[feed.link] ?? [] }))
  })
  const hasFeeds = computed(() => checkFeedsAllowed() && !!user.settings.RSS?.length)
  const RSSSectionViewArticles = computed(() =>
    feeds.entries.value.map(({ feed, cards }) => ({ feed, cards: cards.slice(0, CARDS_OF_FEED) })),
  )
  const loadRSSArticles = async (reload = false) => void (hasFeeds.value && (await feeds.load(reload)))

  return {
    sections,
    sectionsToShow,
    moreSections,
    loadMoreSections,
    feeds,
    hasFeeds,
    RSSSectionViewArticles,
    loadRSSArticles,
  }
}
