import { computed, reactive, ref } from 'vue'
import {
  deleteSearch as forget,
  loadSavedSearches,
  saveSearch as keep,
  type SavedSearch,
  type SearchQuery,
} from '@/articles/content/search'
import { useLoadedList } from '@/ui/lists/useLoadedList'

/** The searches that somebody keeps. */
export function useSavedSearches() {
  const held = ref<SavedSearch[]>([])
  /** Those on their way out, by their dates. */
  const leaving = reactive(new Set<string>())
  const list = useLoadedList(
    async () => {
      const answer = await loadSavedSearches()
      if (answer) held.value = answer
      return !!answer
    },
    () => held.value,
  )

  let turn: Promise<unknown> = Promise.resolve()

  /** The server knows a search by its place in its own list: one change follows the other, and its list counts. */
  function change<T>(act: () => Promise<T>): Promise<T> {
    const done = turn.then(act)
    turn = done.then(() => list.load())
    return done
  }

  const saveSearch = (query: SearchQuery) => change(() => keep(query))

  async function deleteSearch({ date }: SavedSearch) {
    leaving.add(date)
    await change(async () => {
      const place = held.value.findIndex(saved => saved.date === date)
      return place >= 0 && forget(place)
    })
    await turn
    leaving.delete(date)
  }

  const shown = computed(() => held.value.filter(({ date }) => !leaving.has(date)))

  return { list, shown, saveSearch, deleteSearch }
}
