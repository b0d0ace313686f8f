import type { Paging } from './ECommunicationData'

type Named = Partial<Record<'firstname' | 'lastname' | 'name', string>>

const keys: Record<string, [keyof Named, keyof Named]> = {
  lastname: ['lastname', 'firstname'],
  name: ['name', 'lastname'],
  firstname: ['firstname', 'lastname'],
}

/** Contacts or lists in order, as the server has them. */
export function sortList<T extends Named>(list: readonly T[], { sort = 'firstname', dir }: Omit<Paging, 'page'>): T[] {
  const [first, second] = keys[sort] ?? keys.firstname!
  const by = (item: T, key: keyof Named) => (item[key] ?? '').toLowerCase()
  const compare = (one: string, other: string) => (one < other ? -1 : one > other ? 1 : 0)
  const way = dir === 'asc' ? 1 : -1
  // There may be thousands: their keys are made once.
  return list
    .map(item => ({ item, first: by(item, first), second: by(item, second) }))
    .sort((a, b) => way * (compare(a.first, b.first) || compare(a.second, b.second)))
    .map(({ item }) => item)
}
