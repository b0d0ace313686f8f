import { computed, reactive, ref, watch } from 'vue'
import { useLoadedList, type LoadedList } from './useLoadedList'

interface Options<T> {
  /** How many entries are drawn at first. */
  first?: number
  /** How many more are drawn when the user gets near the end. */
  step?: number
  /** Adds the server's next page to the entries. `quiet`: a failure shows no error. */
  getNextPage?: (quiet: boolean) => Promise<'more' | 'end' | 'failed'>
  /** Whether the server has more than these entries. By default it has, until a page answers "end". */
  hasPages?: (entries: T[]) => boolean
}

/**
 * Draws a list of hundreds of entries step by step while the user scrolls. The entries may come page by page:
 *
 *     const list = useLongList(useLoadedList(getShares, () => ShareArticleService.drafts.value))
 */
export function useLongList<T, Question extends unknown[]>(
  list: LoadedList<T, Question>,
  { first = 10, step = 5, getNextPage, hasPages = () => true }: Options<T> = {},
) {
  const { entries, loading } = list
  const artDis = reactive({ totalToShow: first })
  const shown = computed(() => entries.value.slice(0, artDis.totalToShow))
  /** `shown` in pieces, each for one `LazyRows`. */
  const chunks = computed(() =>
    Array.from({ length: Math.ceil(shown.value.length / step) }, (_, n) => shown.value.slice(n * step, (n + 1) * step)),
  )
  const countHidden = () => entries.value.length - artDis.totalToShow

  /** The next page. A new object after each load, so that an answer for the former list changes nothing. */
  const page = ref<{ state: 'open' | 'loading' | 'end' | 'failed'; isLater?: boolean }>({ state: 'open' })
  watch(loading, () => (page.value = { state: 'open' }), { flush: 'sync' })
  const loadingNextPage = computed(() => page.value.state === 'loading')
  const canLoadPage = () =>
    !!getNextPage &&
    page.value.state === 'open' &&
    !loading.value &&
    entries.value.length > 0 &&
    hasPages(entries.value)

  const moreDataCanBeLoaded = computed(() => countHidden() > 0 || loadingNextPage.value || canLoadPage())
  const pageFailed = computed(() => countHidden() <= 0 && page.value.state === 'failed')

  let pageLoaded: Promise<void> | undefined
  async function loadPage(quiet: boolean) {
    const asked = page.value
    asked.state = 'loading'
    const outcome = await getNextPage!(quiet)
    Object.assign(asked, { state: outcome === 'more' ? 'open' : outcome, isLater: true })
  }

  /**
   * Draws the next step. The next page is loaded before all entries are drawn; when that fails, the end of the list
   * says so, without an alert.
   */
  async function loadMoreData(quiet = true) {
    if (countHidden() < 2 * step && canLoadPage()) pageLoaded = loadPage(quiet)
    if (countHidden() <= 0) await pageLoaded
    if (countHidden() > 0) artDis.totalToShow += step
  }

  function retryPage() {
    page.value.state = 'open'
    return loadMoreData(false)
  }

  return {
    ...list,
    artDis,
    shown,
    chunks,
    hasPages: computed(() => !!page.value.isLater),
    moreDataCanBeLoaded,
    loadMoreData,
    loadingNextPage,
    pageFailed,
    retryPage,
  }
}

/** `useLongList` for entries that are there already. */
export function useLongArray<T>(entries: () => T[], options?: Options<T>) {
  const list = useLoadedList(() => true, entries)
  void list.load()
  return useLongList(list, options)
}
