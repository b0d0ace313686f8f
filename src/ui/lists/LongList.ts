import { computed, reactive, ref, watch } from 'vue'
import { useLoadedList, type LoadedList } from './LoadedList'

interface Steps<T> {
  /** How many entries are drawn at first, and how many more whenever somebody gets near the end. */
  first?: number
  step?: number
  /** Adds the server's next page to what is held. `quiet`: nobody waits for it yet. */
  getNextPage?: (quiet: boolean) => Promise<'more' | 'end' | 'failed'>
  /** Whether the server has more than is held; where that isn't known, its last page tells. */
  hasPages?: (held: T[]) => boolean
}

/**
 * A list of hundreds. It is drawn as the person scrolls, and may come from the server page by page:
 *
 *     const list = useLongList(useLoadedList(getShares, () => ShareArticleService.drafts.value))
 */
export function useLongList<T, Question extends unknown[]>(
  list: LoadedList<T, Question>,
  { first = 10, step = 5, getNextPage, hasPages = () => true }: Steps<T> = {},
) {
  const { entries, loading } = list
  const artDis = reactive({ totalToShow: first })
  const shown = computed(() => entries.value.slice(0, artDis.totalToShow))
  /** The same in pieces that `RowStretch` draws, for lists of which somebody may see a thousand entries. */
  const stretches = computed(() =>
    Array.from({ length: Math.ceil(shown.value.length / step) }, (_, n) => shown.value.slice(n * step, (n + 1) * step)),
  )
  const left = () => entries.value.length - artDis.totalToShow

  /** How it stands with the next page. Once the list is loaded anew, one that was asked for before means nothing. */
  const page = ref<{ state: 'open' | 'loading' | 'end' | 'failed' }>({ state: 'open' })
  watch(loading, () => (page.value = { state: 'open' }), { flush: 'sync' })
  const loadingNextPage = computed(() => page.value.state === 'loading')
  const canAskForPage = () =>
    !!getNextPage &&
    page.value.state === 'open' &&
    !loading.value &&
    entries.value.length > 0 &&
    hasPages(entries.value)

  const moreDataCanBeLoaded = computed(() => left() > 0 || loadingNextPage.value || canAskForPage())
  const pageFailed = computed(() => left() <= 0 && page.value.state === 'failed')

  let coming: Promise<void> | undefined
  async function askForPage(quiet: boolean) {
    const asked = page.value
    asked.state = 'loading'
    const outcome = await getNextPage!(quiet)
    asked.state = outcome === 'more' ? 'open' : outcome
  }

  /**
   * Draws some more. The next page is fetched while there are still some to draw: when it fails, the end of the list
   * says so, and nobody is interrupted.
   */
  async function loadMoreData(quiet = true) {
    if (left() < 2 * step && canAskForPage()) coming = askForPage(quiet)
    if (left() <= 0) await coming
    if (left() > 0) artDis.totalToShow += step
  }

  function retryPage() {
    page.value.state = 'open'
    return loadMoreData(false)
  }

  return {
    ...list,
    artDis,
    shown,
    stretches,
    moreDataCanBeLoaded,
    loadMoreData,
    loadingNextPage,
    pageFailed,
    retryPage,
  }
}

/** A list of hundreds that is here as a whole. */
export function useHeldList<T>(held: () => T[], steps?: Steps<T>) {
  const list = useLoadedList(() => true, held)
  void list.load()
  return useLongList(list, steps)
}
