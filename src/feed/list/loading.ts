import { computed, ref, watch } from 'vue'
import * as Articles from '@/articles/content/Articles'
import * as RSSService from '@/articles/content/RSSService'
import type { Article } from '@/articles/types/Article'
import { keptParam } from '@/session/navigation'
import { logUser } from '@/session/usageLog'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { useLongList } from '@/ui/lists/useLongList'
import { streamOf } from '../sections/streams'
import { BOOKMARKS, HIDDEN, type FeedView } from '../view'

const FIRST_CARDS = 18
const STEP = 6
/** From here on, no more pages are loaded. */
const MOST_OF_STREAM = 100
const MOST_OF_ALL = 300
/** How many days back a corporate stream goes, unless the user chooses. */
export const CORPORATE_WINDOW = 90

export interface LoadOptions {
  reload?: boolean
  getNew?: boolean
  /** How many days back; `chosen` if the user asked for exactly these. */
  daysAgo?: number | null
  chosen?: boolean
  /** The cards appear when this has resolved as well. */
  waitFor?: () => Promise<unknown>
}

export function useFeedLoading(view: FeedView) {
  const { artType, feed } = view
  const engmntSortType = keptParam<Articles.Sort>('sort', 'Newest')
  /** How many days back the articles go, and how many were asked for. */
  const since = ref<{ daysAgo: number | null; asked: number | null }>({ daysAgo: null, asked: null })
  const chosenDays = ref<number | null>(null)

  /** Views that the server sends whole, and that aren't in the store. */
  const sources: Record<string, (reload: boolean) => Promise<Article[] | undefined>> = {
    [BOOKMARKS]: () => Articles.getBookmarks(),
    [HIDDEN]: () => Articles.getHiddenArticles(),
    RSS: async reload => {
      const feeds = await RSSService.getArticles(reload)
      return feeds && ((feed && feeds[feed.link]) ?? [])
    },
  }
  const source = sources[artType]

  /** Nothing is shown before the first answer, as it would be replaced a moment later. */
  const hasAnswered = ref(false)

  function articlesInStore() {
    if (!hasAnswered.value) return []
    const kind = engmntSortType.value
    return kind === 'Newest' ? Articles.getArticleArr(artType) : Articles.filterEngagement(kind, artType)
  }

  const maxArticles = artType === 'All' ? MOST_OF_ALL : MOST_OF_STREAM
  const list = useLongList(
    useLoadedList((ask: () => Promise<Article[] | boolean | undefined>) => ask(), articlesInStore),
    {
      first: FIRST_CARDS,
      step: STEP,
      getNextPage: source ? undefined : getNextPageFromServer,
      hasPages: articles => engmntSortType.value === 'Newest' && articles.length < maxArticles,
    },
  )
  const { artDis } = list
  watch(list.loading, () => (hasAnswered.value = true), { once: true, flush: 'sync' })

  /** The old articles stay if that fails. Answers whether the new ones came. */
  async function loadArticles({ reload = false, getNew, daysAgo = null, chosen, waitFor }: LoadOptions = {}) {
    artDis.totalToShow = artType === BOOKMARKS || artType === HIDDEN ? Infinity : FIRST_CARDS
    chosenDays.value = chosen ? daysAgo : null
    const isFirst = !hasAnswered.value
    const sortBefore = engmntSortType.value
    let goesBack: number | null = null
    const came = await list.load(async () => {
      const loaded = source ? await source(reload) : await Articles.getArticles(artType, { reload, getNew, daysAgo })
      if (loaded) await waitFor?.()
      if (!loaded || Array.isArray(loaded)) return loaded
      goesBack = streamOf(artType).type === 'CORP' && !chosen ? CORPORATE_WINDOW : loaded.daysAgo
      return true
    })
    if (!came) return false
    // The user may have chosen another order in the meantime.
    if (!isFirst && engmntSortType.value === sortBefore) engmntSortType.value = 'Newest'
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

  /** Sorted by reactions, the list leaves out articles that have none. */
  function filterSIForArticles(kind: Articles.Sort) {
    if (kind === 'Newest') Articles.filterEngagement(kind, artType)
    engmntSortType.value = kind
    artDis.totalToShow = FIRST_CARDS
  }

  return {
    ...list,
    articles: list.entries,
    hasAnswered,
    engmntSortType,
    articleSinceDaysAgo: computed(() => (list.loading.value && chosenDays.value) || since.value.daysAgo),
    loadArticles,
    loadMoreData,
    filterSIForArticles,
  }
}

export type FeedLoading = ReturnType<typeof useFeedLoading>
