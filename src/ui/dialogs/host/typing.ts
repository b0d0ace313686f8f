import { promiseTimeout } from '@vueuse/core'

/** After this time without typing, the user has made a pause, in ms. */
const PAUSE = 3000
let last = -Infinity
/** The user has gone on to something else since their last press. */
let isBusy = false

function type(event: Event) {
  if (!(event instanceof InputEvent)) return
  last = event.timeStamp
  isBusy = true
}
window.addEventListener('input', type, true)

/** What the user does beside writing may ask for a dialog. */
function stop(event: Event) {
  last = -Infinity
  isBusy = event instanceof KeyboardEvent && event.key === 'Tab'
}
for (const other of ['click', 'pointerup', 'popstate']) window.addEventListener(other, stop, true)
window.addEventListener('keydown', event => ['Enter', 'Tab', 'Escape'].includes(event.key) && stop(event), true)

/** How long, in ms, it takes to notice a dialog that nobody expects. */
const NOTICED = 700
let unnoticedUntil = -Infinity

/** Settles at once, unless the user is writing: then when they make a pause or do something else. */
export async function pauseInTyping() {
  const isUnexpected = isBusy
  while (performance.now() - last < PAUSE) await promiseTimeout(100)
  if (isUnexpected) unnoticedUntil = performance.now() + NOTICED
}

const FIELDS = 'input, textarea, select, [contenteditable]'

/** Keys that were meant for something else don't answer a dialog: the user has to notice it and pause first. */
function guard(event: KeyboardEvent) {
  const { ctrlKey, key, metaKey, target, timeStamp } = event
  if (ctrlKey || metaKey || !(target instanceof Element) || target.matches(FIELDS)) return
  const isWritingOn = /^\S$/.test(key) && !!target.closest('[role="alertdialog"]')
  if (!isWritingOn && timeStamp > unnoticedUntil) return
  unnoticedUntil = timeStamp + NOTICED
  event.preventDefault()
  event.stopImmediatePropagation()
}
window.addEventListener('keydown', guard, true)
