import type { Paging } from './ECommunicationData'

type Named = Partial<Record<'firstname' | 'lastname' | 'name', string>>

const keys: Record<string, [keyof Named, keyof Named]> = {
  lastname: ['lastname', 'firstname'],
  name: ['name', 'lastname'],
  firstname: ['firstname', 'lastname'],
}

/** Puts contacts or lists in order, as the server does. */
export function sortList<T extends Named>(list: T[], { sort = 'firstname', dir }: Omit<Paging, 'page'>): T[] {
  const [first, second] = keys[sort] ?? keys.firstname!
  const by = (item: T, key: keyof Named) => (item[key] ?? '').toLowerCase()
  const compare = (one: string, other: string) => (one < other ? -1 : one > other ? 1 : 0)
  const way = dir === 'asc' ? 1 : -1
  return list.sort((a, b) => way * (compare(by(a, first), by(b, first)) || compare(by(a, second), by(b, second))))
}
