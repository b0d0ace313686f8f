/*
 * Runs the key guard of `typing.ts` on a clock moved by hand: `now` serves as `performance.now()`
 * and as each key's `timeStamp`.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { pauseInTyping } from './typing'

afterEach(() => vi.restoreAllMocks())

/** Presses a key so many ms later. Answers whether it reaches the dialog. */
let now = 10_000
function press(key: string, pause: number) {
  now += pause
  const event = new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true })
  return document.querySelector('button')!.dispatchEvent(Object.defineProperty(event, 'timeStamp', { value: now }))
}

test('keys that were meant for something else don’t answer a dialog', async () => {
  vi.spyOn(performance, 'now').mockImplementation(() => now)
  document.body.innerHTML = '<input /><div role="alertdialog"><button></button></div>'
  await pauseInTyping()
  expect(press('Enter', 10)).toBe(true)

  const typed = Object.defineProperty(new InputEvent('input', { bubbles: true }), 'timeStamp', { value: now })
  document.querySelector('input')!.dispatchEvent(typed)
  now += 5000
  await pauseInTyping()
  // The dialog comes at 15010, so keys are held back until 15710. Each swallowed key moves that to
  // 700 ms after itself: 15110 to 15810, 15610 to 16310. Enter at 16610 passes.
  expect([press('Enter', 100), press(' ', 500), press('Enter', 1000)]).toEqual([false, false, true])
  // In an alertdialog, a letter is swallowed even after the pause and starts the wait again.
  expect([press('o', 1000), press(' ', 100), press('Enter', 1000)]).toEqual([false, false, true])
})
