/*
 * Checks which version `checkVersion` leaves in `localStorage` as the running code, given what was
 * stored before and what the phone reports, and that a silent phone doesn't block the start.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { device } from '@/platform/device'
import { checkVersion } from './phoneVersion'

afterEach(() => {
  delete device.appVersion
  vi.useRealTimers()
})

// The second row needs versions compared by number: 2.3.12 is newer than 2.3.9, though as text it
// sorts before it.
test.each([
  { at: 'the first start', store: null, running: null, installed: '2.3.9', expected: '2.3.9' },
  { at: 'newer code over the same package', store: '2.3.9', running: '2.3.12', installed: '2.3.9', expected: '2.3.12' },
  { at: 'a new package over newer code', store: '2.3.9', running: '2.3.12', installed: '2.4.0', expected: '2.4.0' },
  { at: 'older code than the package', store: '2.4.0', running: '2.3.12', installed: '2.4.0', expected: '2.4.0' },
])('the code that runs after $at is $expected', async ({ store, running, installed, expected }) => {
  if (store) localStorage.setItem('installedStoreVer', store)
  if (running) localStorage.setItem('installedAppVer', running)
  device.appVersion = () => Promise.resolve(installed)
  await checkVersion()
  expect([localStorage.getItem('installedStoreVer'), localStorage.getItem('installedAppVer')]).toEqual([
    installed,
    expected,
  ])
})

test('the start goes on when the phone never tells its version', async () => {
  vi.useFakeTimers()
  // This promise never settles, so the 3,000 ms limit in `checkVersion` has to end the wait; 5,000
  // ms of faked time are past it.
  device.appVersion = () => new Promise(() => {})
  const checked = checkVersion()
  await vi.advanceTimersByTimeAsync(5000)
  await checked
  expect(localStorage.getItem('installedAppVer')).toBeNull()
})
