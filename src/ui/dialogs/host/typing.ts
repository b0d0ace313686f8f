import { promiseTimeout } from '@vueuse/core'

/** After this time without typing, the user has made a pause, in ms. */
const PAUSE = 3000
let last = -Infinity

window.addEventListener('input', event => event instanceof InputEvent && (last = event.timeStamp), true)

/** What the user does beside writing may ask for a dialog. */
const stop = () => (last = -Infinity)
for (const other of ['click', 'pointerup', 'popstate']) window.addEventListener(other, stop, true)
window.addEventListener('keydown', ({ key }) => ['Enter', 'Tab', 'Escape'].includes(key) && stop(), true)

/** Settles at once, unless the user is writing: then when they make a pause or do something else. */
export async function pauseInTyping() {
  while (performance.now() - last < PAUSE) await promiseTimeout(100)
}
