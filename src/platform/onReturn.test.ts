/*
 * Leaves and returns to the page by window events, and checks when a screen hears of it.
 */
import { expect, test, vi } from 'vitest'
import { createApp, defineComponent, h, KeepAlive, nextTick, ref } from 'vue'
import '@server/testing'
import { isConnected } from './connection/connection'
import { onReturn } from './onReturn'

const HOUR = 60 * 60_000

test('a screen hears of a long absence; if it is hidden and kept for “back”, once it is shown again', async () => {
  // Only the date is faked, so that real timers still run while the test awaits.
  vi.useFakeTimers({ toFake: ['Date'] })
  const act = vi.fn()
  const Screen = defineComponent(() => (onReturn(act), () => 'Kept'))
  const shown = ref(true)
  const app = createApp(() => h(KeepAlive, () => (shown.value ? h(Screen) : undefined)))
  app.mount(document.createElement('main'))

  async function leaveFor(time: number) {
    window.dispatchEvent(new Event('blur'))
    vi.setSystemTime(Date.now() + time)
    window.dispatchEvent(new Event('focus'))
    // The page asks this too before it acts.
    await isConnected()
    await nextTick()
    return act.mock.calls.flat()
  }
  // Half a minute is below the limit of 60,000 ms.
  expect(await leaveFor(30_000)).toEqual([])
  expect(await leaveFor(HOUR)).toEqual([HOUR])
  shown.value = false
  await nextTick()
  // The hidden screen only notes the two hours; its mock still has the one call from before.
  expect(await leaveFor(2 * HOUR)).toEqual([HOUR])
  shown.value = true
  await nextTick()
  expect(act.mock.calls.flat()).toEqual([HOUR, 2 * HOUR])
  // Unmounting ends the scope, which takes the screen's callback out of the shared set.
  app.unmount()
  vi.useRealTimers()
})
