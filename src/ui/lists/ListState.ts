import type { Phase } from './useLoaded'

/** What `ListBody` draws; `useLoadedList` and `useLongList` return it. */
export interface ListState {
  phase: Phase
  entries: readonly unknown[]
  /** True while a new list replaces the one that is shown. */
  loading: boolean
  again: () => unknown

  moreDataCanBeLoaded?: boolean
  loadMoreData?: () => Promise<unknown>
  loadingNextPage?: boolean
  pageFailed?: boolean
  retryPage?: () => unknown
}
