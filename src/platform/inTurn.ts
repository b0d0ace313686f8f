/** Calls of `act` run one after the other: each starts when the one before it has ended, even if that failed. */
export function inTurn<Wish extends unknown[], T>(act: (...wish: Wish) => Promise<T>) {
  let last: Promise<unknown> = Promise.resolve()
  return (...wish: Wish): Promise<T> => {
    const turn = last.then(() => act(...wish))
    last = turn.catch(() => {})
    return turn
  }
}
