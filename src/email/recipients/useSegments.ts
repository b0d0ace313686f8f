/*
 * Keeps the loaded list as it is and derives the shown one from it, so a new term or direction
 * needs no request.
 */
import { computed, ref } from 'vue'
import { forSearch } from '@/ui/format/forSearch'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { getSegments } from '../ECommunicationData'
import { sortList } from '../sortList'

/** The user's mailing lists. All are loaded at once, and searched and sorted here. */
export function useSegments() {
  const list = useLoadedList(async () => (await getSegments())?.result)
  const term = ref('')
  const dir = ref<'asc' | 'desc'>('asc')

  const entries = computed(() => {
    const sought = forSearch(term.value.trim())
    const found = list.entries.value.filter(({ name }) => forSearch(name).includes(sought))
    return sortList(found, { sort: 'name', dir: dir.value })
  })
  const toggleDirection = () => (dir.value = dir.value === 'asc' ? 'desc' : 'asc')

  // `entries` comes after `...list` to replace the unfiltered entries of the same name.
  return { ...list, entries, term, toggleDirection }
}
