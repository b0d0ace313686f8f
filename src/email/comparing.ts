import type { RecipientIds } from './ECommunicationData'

export const isSameContent = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b)

const idsText = (ids: number[]) => ids.map(String).sort().join()

/** The server may send ids in another order, or as texts. */
export const sameIds = (a: number[], b: number[]) => idsText(a) === idsText(b)

export const sameRecipients = (a: RecipientIds, b: RecipientIds) =>
  sameIds(a.contacts, b.contacts) && sameIds(a.segments, b.segments)

// Another tab or an import may change a record while the user edits it. These take what the server has `now`, and change
// only what the user has changed since `before`.

export function withChangedIds(now: { id: number }[], before: number[], chosen: number[]): number[] {
  const [old, wanted] = [new Set(before), new Set(chosen)]
  const kept = now.map(({ id }) => id).filter(id => !old.has(id) || wanted.has(id))
  return [...new Set([...kept, ...chosen.filter(id => !old.has(id))])]
}

export function withChangedFields<T extends object>(now: T, before: T, entered: T): T {
  const isChanged = ([name, value]: [string, unknown]) => !isSameContent(value, before[name as keyof T])
  return { ...now, ...Object.fromEntries(Object.entries(entered).filter(isChanged)) }
}

/** Whether a record has all these values. Missing ones don't count. */
export const contains = (record: object, values: object) =>
  Object.entries(values).every(
    ([name, value]) => value === undefined || isSameContent(value, (record as Record<string, unknown>)[name]),
  )
