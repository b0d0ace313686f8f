import { computed, ref, watch } from 'vue'
import * as Articles from '@/articles/content/Articles'
import * as RSSService from '@/articles/content/RSSService'
import type { Article } from '@/articles/types/Article'
import { logUser } from '@/session/usageLog'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { useLongList } from '@/ui/lists/useLongList'
import { streamOf } from '../sections/streams'
import { BOOKMARKS, HIDDEN, type FeedView } from '../view'

const FIRST_CARDS = 18
const STEP = 6
/** No further pages are asked for from here on. */
const MOST_OF_STREAM = 100
const MOST_OF_ALL = 300
/** Days back that a corporate stream goes, unless the person chooses. */
export const CORPORATE_WINDOW = 90

export interface Wish {
  reload?: boolean
  getNew?: boolean
  /** Days back; `chosen` when the person asked for just these. */
  daysAgo?: number | null
  chosen?: boolean
  /** What the cards still wait for once their articles are there. */
  settled?: () => Promise<unknown>
}

/** The articles of a view: where they come from, how far back they go, and how many of them are drawn. */
export function useFeedLoading(view: FeedView) {
  const { artType, feed } = view
  const engmntSortType = ref<Articles.Sort>('Newest')
  /** How many days back the articles go, and how many were asked for. */
  const since = ref<{ daysAgo: number | null; asked: number | null }>({ daysAgo: null, asked: null })
  /** The days that the person has just chosen. */
  const chosenDays = ref<number | null>(null)

  /** Lists that come whole, and that only this screen holds. */
  const sources: Record<string, (reload: boolean) => Promise<Article[] | undefined>> = {
    [BOOKMARKS]: Articles.getBookmarks,
    [HIDDEN]: Articles.getHiddenArticles,
    RSS: async reload => {
      const feeds = await RSSService.getArticles(reload)
      return feeds && ((feed && feeds[feed.link]) ?? [])
    },
  }
  const source = sources[artType]

  /** The first answer is there, with which all appears: nobody begins to read what is about to be replaced. */
  const opened = ref(false)

  /** A stream, or "All", as the store holds it; by engagement, only what people responded to. */
  function held() {
    if (!opened.value) return []
    const kind = engmntSortType.value
    return kind === 'Newest' ? Articles.getArticleArr(artType) : Articles.filterEngagement(kind, artType)
  }

  const most = artType === 'All' ? MOST_OF_ALL : MOST_OF_STREAM
  const list = useLongList(
    useLoadedList((ask: () => Promise<Article[] | boolean | undefined>) => ask(), held),
    {
      first: FIRST_CARDS,
      step: STEP,
      getNextPage: source ? undefined : getNextPageFromServer,
      hasPages: articles => engmntSortType.value === 'Newest' && articles.length < most,
    },
  )
  const { artDis } = list
  watch(list.loading, () => (opened.value = true), { once: true, flush: 'sync' })

  /** Loads the view; what there was stays when that fails. Says whether it came. */
  async function loadArticles({ reload = false, getNew, daysAgo = null, chosen, settled }: Wish = {}) {
    artDis.totalToShow = artType === BOOKMARKS || artType === HIDDEN ? Infinity : FIRST_CARDS
    chosenDays.value = chosen ? daysAgo : null
    const sortBefore = engmntSortType.value
    let goesBack: number | null = null
    const came = await list.load(async () => {
      const loaded = source ? await source(reload) : await Articles.getArticles(artType, { reload, getNew, daysAgo })
      if (loaded) await settled?.()
      if (!loaded || Array.isArray(loaded)) return loaded
      goesBack = streamOf(artType).type === 'CORP' && !chosen ? CORPORATE_WINDOW : loaded.daysAgo
      return true
    })
    if (!came) return false
    // An order that was chosen meanwhile holds.
    if (engmntSortType.value === sortBefore) engmntSortType.value = 'Newest'
    since.value = { daysAgo: goesBack, asked: daysAgo }
    return true
  }

  async function getNextPageFromServer(quiet: boolean) {
    const list = since.value
    const { outcome, daysAgo } = await Articles.getMoreArticles(artType, list.asked, quiet)
    if (outcome === 'more') list.daysAgo = daysAgo
    return outcome
  }

  async function loadMoreData() {
    const before = artDis.totalToShow
    await list.loadMoreData()
    const count = Math.min(artDis.totalToShow, list.entries.value.length)
    if (artDis.totalToShow > before) logUser('loadMore', { type: view.filter, count })
  }

  /** Sorts a stream or "All"; by engagement, it shows only what people responded to. */
  function filterSIForArticles(kind: Articles.Sort) {
    if (kind === 'Newest') Articles.filterEngagement(kind, artType)
    engmntSortType.value = kind
    artDis.totalToShow = FIRST_CARDS
  }

  return {
    ...list,
    articles: list.entries,
    opened,
    engmntSortType,
    articleSinceDaysAgo: computed(() => (list.loading.value && chosenDays.value) || since.value.daysAgo),
    loadArticles,
    loadMoreData,
    filterSIForArticles,
  }
}

export type FeedLoading = ReturnType<typeof useFeedLoading>
