/** What `ListBody` draws: `useLoadedList` and `useLongList` answer it. */
export interface ListFaces {
  phase: 'loading' | 'failed' | 'ready'
  entries: readonly unknown[]
  /** A new list is on its way. */
  loading: boolean
  again: () => unknown

  moreDataCanBeLoaded?: boolean
  loadMoreData?: () => Promise<unknown>
  loadingNextPage?: boolean
  pageFailed?: boolean
  retryPage?: () => unknown
}
