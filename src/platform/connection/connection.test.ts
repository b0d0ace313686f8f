import { expect, test, vi } from 'vitest'
import { disconnect, reconnect } from '@server/testing'
import { fetchPatiently, isConnected } from './connection'

test('what gets lost comes once the connection is back; what the server has no more is given up', async () => {
  const load = vi.fn(() => fetch('/deployment.js').then(({ ok }) => ok))
  disconnect()
  const piece = fetchPatiently(load)
  await vi.waitFor(() => expect(load).toHaveBeenCalledOnce())
  await new Promise(resolve => setTimeout(resolve, 50))
  expect(load).toHaveBeenCalledOnce()

  reconnect()
  window.dispatchEvent(new Event('online'))
  expect(await piece).toBe(true)

  await expect(fetchPatiently(() => Promise.reject(new Error('404')))).rejects.toThrow('404')
})

test('a question that got lost before the connection came back doesn’t count', async () => {
  disconnect()
  const answer = isConnected()
  reconnect()
  window.dispatchEvent(new Event('online'))
  expect(await answer).toBe(true)
})
