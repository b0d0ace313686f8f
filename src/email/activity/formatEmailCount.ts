/**
 * Shortens a count to at most one decimal and a letter; counts below 1000 get no letter.
 */
const steps = [
  [1e12, 'T'],
  [1e9, 'B'],
  [1e6, 'M'],
  [1e3, 'K'],
] as const

/** 1250 becomes "1.3K". */
export function formatEmailCount(count: number): string {
  const [size, letter] = steps.find(([size]) => count >= size) ?? [1, '']
  return `${Number((count / size).toFixed(1))}${letter}`
}
