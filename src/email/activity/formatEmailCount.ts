const steps = [
  [1e12, 'T'],
  [1e9, 'B'],
  [1e6, 'M'],
  [1e3, 'K'],
] as const

/** A count as short as it is told: 1250 is "1.3K". */
export function formatEmailCount(count: number): string {
  const [size, letter] = steps.find(([size]) => count >= size) ?? [1, '']
  return `${Number((count / size).toFixed(1))}${letter}`
}
