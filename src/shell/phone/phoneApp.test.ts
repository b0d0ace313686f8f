import { expect, test, vi } from 'vitest'
import { device, type DeviceEvents } from '@/platform/device'
import { root } from '@/session/root'
import { startPhoneApp } from './phoneApp'

/** Loads the phone app's page, the first time or again. */
async function startWith(shared: string) {
  let phone: DeviceEvents | undefined
  Object.assign(device, { sharedText: async () => shared, listen: (events: DeviceEvents) => (phone = events) })
  // A real reload would lose `root` but not the session storage, which remembers the last text
  // taken.
  root.urlIntent = null
  startPhoneApp()
  await vi.advanceTimersByTimeAsync(10)
  return phone!
}

test('a text from another app is taken once, at the start or on return', async () => {
  vi.useFakeTimers()
  const phone = await startWith('https://harborpost.example/1')
  expect(root.urlIntent).toBe('https://harborpost.example/1')

  await startWith('https://harborpost.example/1')
  expect(root.urlIntent).toBeNull()

  device.sharedText = async () => 'https://harborpost.example/2'
  phone.resume()
  // Long enough to pass the delay of 1000 ms before `resume` runs.
  await vi.advanceTimersByTimeAsync(1100)
  expect(root.urlIntent).toBe('https://harborpost.example/2')
  vi.useRealTimers()
})
