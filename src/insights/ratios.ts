import { deviceLocale } from '@/ui/format/dates'

/** A quotient; of nothing it is nothing. */
export const ratio = (part: number, whole: number) => (whole > 0 ? part / whole : 0)

export const percent = (part: number, whole: number) => Math.round(ratio(part, whole) * 100)

/** A number with one decimal, as the device writes it. */
export const oneDecimal = (value: number) =>
  value.toLocaleString(deviceLocale(), { minimumFractionDigits: 1, maximumFractionDigits: 1 })
