import { forSearch } from '@/ui/format/forSearch'
import type { Paging } from './ECommunicationData'

type Named = Partial<Record<'firstname' | 'lastname' | 'name', string>>

/** The second key sorts entries whose first key is the same. */
const sortKeys: Record<string, [keyof Named, keyof Named]> = {
  lastname: ['lastname', 'firstname'],
  name: ['name', 'lastname'],
  firstname: ['firstname', 'lastname'],
}

const compare = (a: string, b: string) => (a < b ? -1 : a > b ? 1 : 0)

/** Sorts contacts or mailing lists in the same order as the server. */
export function sortList<T extends Named>(list: readonly T[], { sort = 'firstname', dir }: Omit<Paging, 'page'>): T[] {
  const [first, second] = sortKeys[sort] ?? sortKeys.firstname!
  const direction = dir === 'asc' ? 1 : -1
  // With thousands of contacts, changing the names in each comparison would be slow.
  return list
    .map(item => ({ item, first: forSearch(item[first]), second: forSearch(item[second]) }))
    .sort((a, b) => direction * (compare(a.first, b.first) || compare(a.second, b.second)))
    .map(({ item }) => item)
}
