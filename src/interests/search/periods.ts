/*
 * Names the search periods in the user's language and turns a number of days into a start date.
 */
import { sinceFromDays } from '@/platform/since'
import { langDoc } from '@/session/LangService'

/** Periods in days; ".1" is one hour. */
const periods = {
  '.1': 'hour',
  '1': 'day',
  '3': 'threeDays',
  '7': 'week',
  '30': 'month',
  '90': 'threeMonths',
  '365': 'year',
  '3650': 'all',
} as const

export const EVER = '3650'

/**
 * Object keys that are whole numbers come first in JavaScript, so ".1" would be last without
 * sorting.
 */
export const periodChoices = () =>
  Object.entries(periods)
    .map(([value, key]) => ({ value, text: langDoc.controller[key] }))
    .sort((a, b) => Number(a.value) - Number(b.value))

/**
 * Comparing numbers lets "0.1" find ".1". An unknown period is called a day.
 */
export const periodName = (days: string) =>
  periodChoices().find(({ value }) => Number(value) === Number(days))?.text ?? langDoc.controller.day

export const periodInWords = (days: string) =>
  days === EVER ? periodName(days) : `${langDoc.taball.fromThePast} ${periodName(days)}`

export const sinceDate = (days: string) => new Date(sinceFromDays(Number(days))).toISOString()
