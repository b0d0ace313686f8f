import { computed, reactive, ref } from 'vue'
import {
  deleteSearch as deleteFromServer,
  loadSavedSearches,
  saveSearch as saveOnServer,
  type SavedSearch,
  type SearchQuery,
} from '@/articles/content/search'
import { inTurn } from '@/platform/inTurn'
import { useLoadedList } from '@/ui/lists/useLoadedList'

export function useSavedSearches() {
  const all = ref<SavedSearch[]>([])
  /** The dates of searches that are being deleted. */
  const deleted = reactive(new Set<string>())
  const list = useLoadedList(
    async () => {
      const answer = await loadSavedSearches()
      if (answer) all.value = answer
      return !!answer
    },
    () => all.value,
  )

  /** The list is loaded again after each change. */
  const run = inTurn((act: () => Promise<unknown>) => act())

  function saveSearch(query: SearchQuery) {
    const saved = run(() => saveOnServer(query))
    void run(list.load)
    return saved
  }

  async function deleteSearch({ date }: SavedSearch) {
    deleted.add(date)
    void run(async () => {
      // The server finds a search by its position, and another page may have saved or deleted some.
      const position = (await loadSavedSearches())?.findIndex(saved => saved.date === date) ?? -1
      if (position >= 0) await deleteFromServer(position)
    })
    await run(list.load)
    deleted.delete(date)
  }

  const shown = computed(() => all.value.filter(({ date }) => !deleted.has(date)))

  return { list, shown, saveSearch, deleteSearch }
}
