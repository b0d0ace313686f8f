/** An act that is started once at a time: whoever asks for it while it is at work waits for that one. */
export function notTwice<Wish extends unknown[], T>(act: (...wish: Wish) => Promise<T>) {
  let atWork: Promise<T> | undefined
  return (...wish: Wish) => (atWork ??= act(...wish).finally(() => (atWork = undefined)))
}
