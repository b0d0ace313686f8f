import type { RecipientIds } from './ECommunicationData'

const idsText = (ids: number[]) => ids.map(String).sort().join()

/** The server may send ids in another order, or as texts. */
export const sameIds = (a: number[], b: number[]) => idsText(a) === idsText(b)

export const sameRecipients = (a: RecipientIds, b: RecipientIds) =>
  sameIds(a.contacts, b.contacts) && sameIds(a.segments, b.segments)

/** Whether a record has all these values. Missing ones don't count. */
export const contains = (record: object, values: object) =>
  Object.entries(values).every(
    ([name, value]) =>
      value === undefined || JSON.stringify(value) === JSON.stringify((record as Record<string, unknown>)[name]),
  )
