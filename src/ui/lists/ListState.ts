import type { Phase } from './useLoaded'

/** What `ListBody` draws; `useLoadedList` and `useLongList` return it. */
export interface ListState {
  phase: Phase
  entries: readonly unknown[]
  /** True while a new list replaces the one that is shown. */
  loading: boolean
  again: () => unknown

  /** Several pages have been loaded: loading the list again would begin with the first one. */
  hasPages?: boolean
  moreDataCanBeLoaded?: boolean
  loadMoreData?: () => Promise<unknown>
  loadingNextPage?: boolean
  pageFailed?: boolean
  retryPage?: () => unknown
}
