import type { Paging } from './ECommunicationData'

type Named = Partial<Record<'firstname' | 'lastname' | 'name', string>>

/** What a list is sorted by, and then by what where that is the same. */
const sortKeys: Record<string, [keyof Named, keyof Named]> = {
  lastname: ['lastname', 'firstname'],
  name: ['name', 'lastname'],
  firstname: ['firstname', 'lastname'],
}

const compare = (a: string, b: string) => (a < b ? -1 : a > b ? 1 : 0)

/** Sorts contacts or mailing lists in the same order as the server. */
export function sortList<T extends Named>(list: readonly T[], { sort = 'firstname', dir }: Omit<Paging, 'page'>): T[] {
  const [first, second] = sortKeys[sort] ?? sortKeys.firstname!
  const lower = (item: T, key: keyof Named) => (item[key] ?? '').toLowerCase()
  const direction = dir === 'asc' ? 1 : -1
  // There may be thousands of contacts: their names are put into small letters once, not in each comparison.
  return list
    .map(item => ({ item, first: lower(item, first), second: lower(item, second) }))
    .sort((a, b) => direction * (compare(a.first, b.first) || compare(a.second, b.second)))
    .map(({ item }) => item)
}
