/*
 * Divides and rounds figures for reports; nothing is ever divided by zero.
 */
import { formatNumber } from '@/ui/format/texts'

/** 0 when `whole` is 0. */
export const ratio = (part: number, whole: number) => (whole > 0 ? part / whole : 0)

/**
 * `percent(1, 3)` is 33.
 */
export const percent = (part: number, whole: number) => Math.round(ratio(part, whole) * 100)

export const oneDecimal = (value: number) => formatNumber(value, 1)
