import { computed, reactive } from 'vue'
import {
  deleteSearch as deleteFromServer,
  loadSavedSearches,
  saveSearch as saveOnServer,
  searchId,
  type SavedSearch,
  type SearchQuery,
} from '@/articles/content/search'
import { changesInTurn } from '@/session/acts'
import { useLoadedList } from '@/ui/lists/useLoadedList'

export function useSavedSearches() {
  const list = useLoadedList(() => loadSavedSearches())

  /** What is being saved is shown already, and what is being deleted no more. */
  const saving = reactive(new Set<SavedSearch>())
  const deleted = reactive(new Set<string>())
  const shown = computed(() => {
    const all = [...saving, ...list.entries.value].map(search => [searchId(search), search] as const)
    return [...new Map(all.filter(([id]) => !deleted.has(id))).values()]
  })

  /** Changes run one after the other, and the list is loaded again after each. */
  const change = changesInTurn(async <T>(act: () => Promise<T>) => {
    const answer = await act()
    await list.load()
    return answer
  })

  async function saveSearch(searchObj: SearchQuery): Promise<boolean> {
    const search = { searchObj, date: new Date().toISOString() }
    saving.add(search)
    const isSaved = await change(() => saveOnServer(search))
    saving.delete(search)
    return isSaved
  }

  async function deleteSearch(search: SavedSearch) {
    const id = searchId(search)
    deleted.add(id)
    await change(() => deleteFromServer(search))
    deleted.delete(id)
  }

  return { list, shown, saveSearch, deleteSearch }
}
