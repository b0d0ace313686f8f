import { useMediaQuery } from '@vueuse/core'
import { computed, ref, watch } from 'vue'
import * as Articles from '@/articles/content/Articles'
import * as RSSService from '@/articles/content/RSSService'
import type { Article } from '@/articles/types/Article'
import { isAutoPostEnrolled } from '@/interests/streams/enrolment'
import { deployment } from '@/platform/deployment'
import { whenPainted } from '@/platform/whenPainted'
import { root } from '@/session/root'
import type { Stream } from '@/session/types/Stream'
import { checkFeedsAllowed, user } from '@/session/UserData'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { isCurated, isInterestStream } from './streams'

/** There is room for two columns of cards, but not for three. */
const compact = useMediaQuery('(max-width: 1275px)')
const columnsNow = () => (root.isTablet || (compact.value && !deployment.app) ? 2 : 3)

/** The number of cards in a stream's section, always whole rows. */
export function limitCards({ sectionCount }: Partial<Stream>, columns = columnsNow()): number {
  if (!user.settings.entTools) return columns
  if (sectionCount) return sectionCount * columns
  return root.isTablet ? 4 : 6
}

/** A followed stream without articles is shown if the section can explain why it is empty. */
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

/** A section for each stream, then one for each of the user's RSS feeds. */
export function useFeedSections() {
  /** The first row is drawn before the rest of its section, so that a slow phone shows it sooner. */
  const isFirstRowDrawn = ref(false)
  const cardsOf = (stream: Stream, list: Article[]) =>
    list.slice(0, isFirstRowDrawn.value ? limitCards(stream) : columnsNow())

  const sections = computed<Section[]>(() => {
    const streams = Articles.getArticleOrder() ?? []
    const lists = Articles.loadArticles() ?? {}
    return [...streams.filter(stream => stream.isPinned), ...streams.filter(stream => !stream.isPinned)]
      .filter(stream => showStream(stream, lists[stream.sid]))
      .map(stream => ({ stream, cards: cardsOf(stream, lists[stream.sid]!) }))
  })
  const showRest = () => void (isFirstRowDrawn.value = true)
  if (sections.value.length) showRest()
  else watch(sections, () => whenPainted(showRest), { once: true })

  /** More sections are drawn as the user scrolls. */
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
