/** Returns random numbers from 0 to 1, always the same ones for a seed. */
export function randomOf(seed: string) {
  // All arithmetic on the state stays within 32 bits, so a seed gives the same numbers everywhere.
  let state = 2166136261
  for (const letter of seed) state = Math.imul(state ^ letter.codePointAt(0)!, 16777619)
  // Each call moves the state on, so a draw added in the middle changes all that follow it.
  return () => {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    // `>>> 0` removes the sign, and the division keeps the result below 1, so `oneOf` can't reach
    // past the end of its list.
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296
  }
}

export type Random = ReturnType<typeof randomOf>

/**
 * Whole numbers, both ends included when these are whole. Rounding makes the ends half as likely:
 * from 0 to 3, the 0 comes up once in six draws and the 1 once in three.
 */
export const between = (random: Random, low: number, high: number) => Math.round(low + random() * (high - low))
/**
 * The list must not be empty: the result would be undefined, in spite of its type.
 */
export const oneOf = <T>(random: Random, choices: readonly T[]): T => choices[Math.floor(random() * choices.length)]!
