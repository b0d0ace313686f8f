import { promiseTimeout } from '@vueuse/core'

/** After this time without typing, the user has made a pause, in ms. */
const PAUSE = 3000
let last = -Infinity

window.addEventListener('input', event => event instanceof InputEvent && (last = event.timeStamp), true)

/** What the user does beside writing may ask for a dialog. */
const stop = () => (last = -Infinity)
for (const other of ['click', 'pointerup', 'popstate']) window.addEventListener(other, stop, true)
window.addEventListener('keydown', ({ key }) => ['Enter', 'Tab', 'Escape'].includes(key) && stop(), true)

const isWriting = () => performance.now() - last < PAUSE

/** Settles when the user makes a pause or does something else. Answers whether they were writing. */
export async function pauseInTyping(): Promise<boolean> {
  const waits = isWriting()
  while (isWriting()) await promiseTimeout(100)
  return waits
}
