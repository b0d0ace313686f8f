/*
 * Checks how `brandShares` turns the values of terms into percentages, including its limit of ten
 * and empty input.
 */
import { expect, test } from 'vitest'
import { brandShares } from './Terms'

const terms = (...values: number[]) => values.map((value, index): [string, number] => [`term ${index}`, value])

// Three equal terms give 33 each, so the percentages may add up to 99.
test.each([
  ['the share of each term', terms(0.5, 0.3, 0.2), [50, 30, 20]],
  ['shares that are rounded separately', terms(1, 1, 1), [33, 33, 33]],
  ['the ten strongest of many', terms(...Array<number>(12).fill(1)), Array(10).fill(10)],
  ['terms with the value 0', terms(0, 0), [0, 0]],
  ['nothing', undefined, []],
])('a chart shows %s', (_, given, values) => {
  expect(brandShares(given).values).toEqual(values)
})
