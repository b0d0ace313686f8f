import { toRaw } from 'vue'

export const isTable = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && [Object.prototype, null].includes(Object.getPrototypeOf(value))

/** A deep copy to edit, while the page goes on showing the record itself. Files aren't copied. */
export function workingCopy<T>(value: T): T {
  const original: unknown = toRaw(value)
  if (Array.isArray(original)) return original.map(workingCopy) as T
  if (!isTable(original)) return original as T
  return Object.fromEntries(Object.entries(original).map(([key, member]) => [key, workingCopy(member)])) as T
}
