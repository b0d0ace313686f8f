import type { RecipientIds } from './ECommunicationData'

export const isSameContent = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b)

const idsText = (ids: number[]) => ids.map(String).sort().join()

/** The server may send ids in another order, or as texts. */
export const sameIds = (a: number[], b: number[]) => idsText(a) === idsText(b)

export const sameRecipients = (a: RecipientIds, b: RecipientIds) =>
  sameIds(a.contacts, b.contacts) && sameIds(a.segments, b.segments)

export const sortedIds = (records: { id: number }[]) => records.map(({ id }) => id).sort()

function withChangedIds(now: number[], before: number[], chosen: number[]): number[] {
  const [old, wanted] = [new Set(before), new Set(chosen)]
  const kept = now.filter(id => !old.has(id) || wanted.has(id))
  return [...new Set([...kept, ...chosen.filter(id => !old.has(id))])].sort()
}

/**
 * Another tab or an import may change a record while the user edits it. This takes what the server has `now`, and changes
 * only what the user has changed since `before`: fields, and members of lists of ids.
 */
export function withChanges<T extends object>(now: T, before: T, entered: T): T {
  const merged = { ...now }
  for (const name of Object.keys(entered) as (keyof T)[]) {
    const [present, old, chosen] = [now[name], before[name], entered[name]]
    if (isSameContent(chosen, old)) continue
    merged[name] = Array.isArray(chosen) ? (withChangedIds(present as [], old as [], chosen) as typeof chosen) : chosen
  }
  return merged
}

/** Whether the server has all that the user has changed. */
export const hasChanges = <T extends object>(now: T, before: T, entered: T) =>
  isSameContent(withChanges(now, before, entered), now)

/** Whether a record has all these values. Missing ones don't count. */
export const contains = (record: object, values: object) =>
  Object.entries(values).every(
    ([name, value]) => value === undefined || isSameContent(value, (record as Record<string, unknown>)[name]),
  )
