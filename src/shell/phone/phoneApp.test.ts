import { expect, test, vi } from 'vitest'
import { device, type DeviceEvents } from '@/platform/device'
import { root } from '@/session/root'
import { startPhoneApp } from './phoneApp'

/** The phone app as its page loads: a first time, or anew in the same run of the app. */
async function startWith(shared: string) {
  let phone: DeviceEvents | undefined
  Object.assign(device, { sharedText: async () => shared, listen: (events: DeviceEvents) => (phone = events) })
  root.urlIntent = null
  startPhoneApp()
  await vi.advanceTimersByTimeAsync(10)
  return phone!
}

test('a text that another app has shared is taken once, whether it starts the app or brings it back', async () => {
  vi.useFakeTimers()
  const phone = await startWith('https://harborpost.example/1')
  expect(root.urlIntent).toBe('https://harborpost.example/1')

  await startWith('https://harborpost.example/1')
  expect(root.urlIntent).toBeNull()

  device.sharedText = async () => 'https://harborpost.example/2'
  phone.resume()
  await vi.advanceTimersByTimeAsync(1100)
  expect(root.urlIntent).toBe('https://harborpost.example/2')
  vi.useRealTimers()
})
