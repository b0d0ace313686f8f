/** Calls of `act` while it is still running get the answer of the running one. */
export function notTwice<Wish extends unknown[], T>(act: (...wish: Wish) => Promise<T>) {
  let running: Promise<T> | undefined
  return (...wish: Wish) => (running ??= act(...wish).finally(() => (running = undefined)))
}
