import { toRaw } from 'vue'

const isPlain = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && [Object.prototype, null].includes(Object.getPrototypeOf(value))

/**
 * A deep copy of a record, to be edited while the record on the page stays as it is. Files and the like are kept as
 * they are. Once the server has agreed, `takeOver` makes the record what the copy has become.
 */
export function workingCopy<T>(value: T): T {
  const original: unknown = toRaw(value)
  if (Array.isArray(original)) return original.map(workingCopy) as T
  if (!isPlain(original)) return original as T
  return Object.fromEntries(Object.entries(original).map(([key, member]) => [key, workingCopy(member)])) as T
}

/** Makes a record what its working copy has become; editing can go on without changing the record. */
export function takeOver<T extends object>(record: T, copy: T) {
  for (const key of Object.keys(record)) if (!(key in copy)) delete record[key as keyof T]
  Object.assign(record, workingCopy(copy))
}
