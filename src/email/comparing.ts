import type { RecipientIds } from './ECommunicationData'

const idsText = (ids: number[]) => ids.map(String).sort().join()

/** The server may send ids in another order, or as texts. */
export const sameIds = (a: number[], b: number[]) => idsText(a) === idsText(b)

export const sameRecipients = (a: RecipientIds, b: RecipientIds) =>
  sameIds(a.contacts, b.contacts) && sameIds(a.segments, b.segments)

/** What the server has `now`, with what the user has added and removed since `before`. */
export function withChanges(now: { id: number }[], before: number[], chosen: number[]): number[] {
  const [old, wanted] = [new Set(before), new Set(chosen)]
  const kept = now.map(({ id }) => id).filter(id => !old.has(id) || wanted.has(id))
  return [...new Set([...kept, ...chosen.filter(id => !old.has(id))])]
}

/** Whether a record has all these values. Missing ones don't count. */
export const contains = (record: object, values: object) =>
  Object.entries(values).every(
    ([name, value]) =>
      value === undefined || JSON.stringify(value) === JSON.stringify((record as Record<string, unknown>)[name]),
  )
