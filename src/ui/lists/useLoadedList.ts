import { computed } from 'vue'
import { useLoaded, type Answer } from './useLoaded'

/**
 * `useLoaded` for a list that `ListBody` draws. When a service keeps the entries, `ask` answers `true` and `held`
 * reads them:
 *
 *     const bookmarks = useLoadedList(getBookmarks)
 *     const drafts = useLoadedList(getShares, () => ShareArticleService.drafts.value)
 *     void drafts.load()
 */
export function useLoadedList<T, Question extends unknown[]>(
  ask: (...question: Question) => Answer<T[] | true> | Promise<Answer<T[] | true>>,
  held: () => T[] = () => [],
) {
  const { answer, latest, load, again } = useLoaded(ask)
  const entries = computed(() => (Array.isArray(answer.value) ? answer.value : held()))
  return {
    entries,
    phase: computed(() => (entries.value.length ? 'ready' : latest.value)),
    loading: computed(() => latest.value === 'loading'),
    load,
    again,
  }
}

export type LoadedList<T, Question extends unknown[]> = ReturnType<typeof useLoadedList<T, Question>>
