/*
 * Steps a fake clock through the lives of toasts and of the bar, and compares what is shown at
 * chosen moments. Both lists of messages live in their modules, so each test runs on until nothing
 * is shown.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import * as snackBar from './snackBar'
import { showToast, toasts } from './toasts'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const shown = () => toasts.map(toast => toast.message)

test('an article has one toast at a time, and each toast stays four seconds', () => {
  const article = {}
  showToast('first', { article })
  vi.advanceTimersByTime(3000)
  showToast('second', { article })
  showToast('other')
  expect(shown()).toEqual(['second', 'other'])
  // At 6 s: the first toast would have ended at 4 s, but its replacement lasts from 3 s to 7 s.
  vi.advanceTimersByTime(3000)
  expect(shown()).toEqual(['second', 'other'])
  toasts[1]!.hold()
  vi.advanceTimersByTime(1000)
  expect(shown()).toEqual(['other'])
  // Starts four full seconds anew, not the rest from before the hold.
  toasts[0]!.release()
  vi.advanceTimersByTime(4000)
  expect(shown()).toEqual([])
})

test('the bar hides when its time is over, unless another one has replaced it', async () => {
  const over = vi.fn()
  snackBar.show({ message: 'first', time: 1000 }).then(() => over('first'))
  snackBar.show({ message: 'second', time: 2000 }).then(() => over('second'))
  await vi.advanceTimersByTimeAsync(1500)
  expect(snackBar.shownBar.value?.message).toBe('second')
  await vi.advanceTimersByTimeAsync(500)
  expect(snackBar.shownBar.value).toBeUndefined()
  // The second `show` cleared the first timer, so the first promise never settles.
  expect(over.mock.calls).toEqual([['second']])
})
