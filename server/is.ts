// Whether a value from outside has the expected form: `is.listOf(is.text)(value)`.

export type Check<T> = (value: unknown) => value is T

export const text = (value: unknown): value is string => typeof value === 'string'
export const number = (value: unknown): value is number => Number.isFinite(value)
export const flag = (value: unknown): value is boolean => typeof value === 'boolean'
export const anything = (_value: unknown): _value is unknown => true

export const date = (value: unknown): value is string | number =>
  (text(value) || number(value)) && !Number.isNaN(new Date(value).getTime())

const or =
  <Other>(other: Other) =>
  <T>(check: Check<T>) =>
  (value: unknown): value is T | Other =>
    value === other || check(value)

export const optional = or(undefined)
export const nullable = or(null)

export const oneOf =
  <T extends string>(...values: T[]) =>
  (value: unknown): value is T =>
    values.includes(value as T)

export const listOf =
  <T>(check: Check<T>) =>
  (value: unknown): value is T[] =>
    Array.isArray(value) && value.every(check)

/** A record with any keys. */
export const tableOf =
  <T>(check: Check<T>) =>
  (value: unknown): value is Record<string, T> =>
    typeof value === 'object' && value !== null && !Array.isArray(value) && Object.values(value).every(check)

export const table = tableOf(anything)

/** The first field of a record that is missing or has another form; nothing if all are right. */
export const wrongField = (value: Record<string, unknown>, checks: Record<string, Check<unknown>>) =>
  Object.keys(checks).find(key => !checks[key]!(Object.hasOwn(value, key) ? value[key] : undefined))

/** Checks those fields of a record that the server reads. */
export const record =
  <T extends object>(checks: { [Key in keyof T]?: Check<unknown> }) =>
  (value: unknown): value is T =>
    table(value) && wrongField(value, checks as Record<string, Check<unknown>>) === undefined
