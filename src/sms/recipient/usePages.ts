/*
 * Joins pages from `ask` into one growing list and hands it to the long list, which loads more
 * through `getNextPage`. `add` serves both the first load and later ones.
 */
import { ref, type Ref } from 'vue'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { useLongList } from '@/ui/lists/useLongList'

const LIMIT = 6

export type AskForPage<T> = (offset: number, limit: number) => Promise<{ offset: number; rows: T[] } | undefined>

/** A list that the server sends in pages. A page that isn't full is the last. */
export function usePages<T>(ask: AskForPage<T>) {
  const rows = ref([]) as Ref<T[]>
  // Moves on only when a page arrives, so a failed one is asked for again from the same offset.
  let next = 0

  async function add(offset: number) {
    const page = await ask(offset, LIMIT)
    if (!page) return undefined
    next = page.offset
    rows.value = offset ? [...rows.value, ...page.rows] : page.rows
    return page.rows.length
  }

  async function getNextPage() {
    const many = await add(next)
    if (many === undefined) return 'failed'
    return many < LIMIT ? 'end' : 'more'
  }

  const list = useLoadedList(
    async () => (await add(0)) !== undefined,
    () => rows.value,
  )
  // 13 rows mean the last page wasn't full; 12 may have more.
  const hasPages = (held: T[]) => held.length % LIMIT === 0
  return useLongList(list, { first: LIMIT, step: LIMIT, getNextPage, hasPages })
}
