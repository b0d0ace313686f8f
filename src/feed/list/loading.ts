import { computed, reactive, ref, toRef, type Ref } from 'vue'
import * as Articles from '@/articles/content/Articles'
import * as RSSService from '@/articles/content/RSSService'
import type { Article } from '@/articles/types/Article'
import { logUser } from '@/session/usageLog'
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
export function FeedLoading(view: FeedView) {
  const { artType, feed } = view
  const phase = ref<'loading' | 'failed' | 'ready'>('loading')
  /** Lists that only this screen holds; those of streams are the store's own. */
  const own = ref<Article[]>()
  const articles = computed(() => own.value ?? Articles.getArticleArr(artType))
  const artDis = reactive({ totalToShow: FIRST_CARDS })
  const engmntSortType = ref<Articles.Sort>('Newest')

  /** Days back that were asked for, and that the list goes. */
  const sinceDaysAgo = ref<number | null>(null)
  const articleSinceDaysAgo = ref<number | null>(null)
  /** The server has no further pages. */
  const exhausted = ref(false)

  const sources: Record<string, (reload: boolean) => Promise<Article[] | undefined>> = {
    [BOOKMARKS]: Articles.getBookmarks,
    [HIDDEN]: Articles.getHiddenArticles,
    RSS: async reload => {
      const feeds = await RSSService.getArticles(reload)
      return feeds && ((feed && feeds[feed.link]) ?? [])
    },
  }
  const source = sources[artType]

  let latest = 0

  /** What a load that fails leaves as it was. */
  const shown: Ref<unknown>[] = [
    own,
    engmntSortType,
    sinceDaysAgo,
    articleSinceDaysAgo,
    exhausted,
    toRef(artDis, 'totalToShow'),
  ]
  let before: unknown[] = []

  /** Loads the view; what there was stays when that fails. Says whether it came. */
  async function loadArticles({ reload = false, getNew, daysAgo = null, chosen, settled }: Wish = {}) {
    const mine = ++latest
    if (phase.value === 'ready') before = shown.map(({ value }) => value)
    phase.value = 'loading'
    own.value = undefined
    pageFailed.value = false
    exhausted.value = false
    engmntSortType.value = 'Newest'
    sinceDaysAgo.value = daysAgo
    if (chosen) articleSinceDaysAgo.value = daysAgo
    artDis.totalToShow = artType === BOOKMARKS || artType === HIDDEN ? Infinity : FIRST_CARDS

    const loaded = source ? await source(reload) : await Articles.getArticles(artType, { reload, getNew, daysAgo })
    if (loaded) await settled?.()
    if (mine !== latest) return false
    if (Array.isArray(loaded)) own.value = loaded
    else if (loaded)
      articleSinceDaysAgo.value = streamOf(artType).type === 'CORP' && !chosen ? CORPORATE_WINDOW : loaded.daysAgo
    else before.forEach((value, place) => (shown[place]!.value = value))
    phase.value = loaded || articles.value.length ? 'ready' : 'failed'
    return !!loaded
  }

  // Paging.

  const pageFailed = ref(false)
  const most = artType === 'All' ? MOST_OF_ALL : MOST_OF_STREAM
  const hasPages = () =>
    !source && !own.value && !exhausted.value && articles.value.length > 0 && articles.value.length < most

  const moreDataCanBeLoaded = computed(
    () => phase.value === 'ready' && !pageFailed.value && (artDis.totalToShow < articles.value.length || hasPages()),
  )

  const loadingNextPage = ref(false)
  let page: Promise<void> | undefined

  async function getNextPageFromServer(quiet: boolean) {
    const asked = latest
    loadingNextPage.value = true
    const { outcome, daysAgo } = await Articles.getMoreArticles(artType, sinceDaysAgo.value, quiet)
    page = undefined
    loadingNextPage.value = false
    if (asked !== latest) return
    if (outcome === 'more') articleSinceDaysAgo.value = daysAgo
    exhausted.value = outcome === 'end'
    pageFailed.value = outcome === 'failed'
  }

  /**
   * Draws some more cards. The next page is fetched while there are still some to draw: when it fails, the end of the
   * list says so, and nobody is interrupted.
   */
  async function loadMoreData(quiet = true) {
    const left = articles.value.length - artDis.totalToShow
    if (left < 2 * STEP && hasPages()) {
      page ??= getNextPageFromServer(quiet)
      if (left <= 0) await page
    }
    if (artDis.totalToShow >= articles.value.length) return
    artDis.totalToShow += STEP
    logUser('loadMore', { type: view.filter, count: Math.min(artDis.totalToShow, articles.value.length) })
  }

  function retryPage() {
    pageFailed.value = false
    return loadMoreData(false)
  }

  /** Sorts a stream or "All"; by engagement, it shows only what people responded to. */
  function filterSIForArticles(kind: Articles.Sort) {
    engmntSortType.value = kind
    const sorted = Articles.filterEngagement(kind, artType)
    own.value = kind === 'Newest' ? undefined : sorted
    artDis.totalToShow = FIRST_CARDS
  }

  return {
    phase,
    articles,
    artDis,
    engmntSortType,
    articleSinceDaysAgo,
    pageFailed,
    loadingNextPage,
    moreDataCanBeLoaded,
    loadArticles,
    loadMoreData,
    retryPage,
    filterSIForArticles,
  }
}

export type FeedLoading = ReturnType<typeof FeedLoading>
