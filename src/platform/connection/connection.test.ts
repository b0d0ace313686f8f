/*
 * Follows requests through a lost connection: when they wait, when they are repeated and when they
 * are given up.
 */
import { expect, test, vi } from 'vitest'
import { disconnect, reconnect } from '@server/testing'
import { fetchPatiently, isConnected } from './connection'

test('a lost request is repeated when the connection is back; one that the server refuses is given up', async () => {
  const load = vi.fn(() => fetch('/deployment.js').then(({ ok }) => ok))
  disconnect()
  const answer = fetchPatiently(load)
  await vi.waitFor(() => expect(load).toHaveBeenCalledOnce())
  // Gives a premature repeat time to show itself; the server is asked again only after 5 seconds.
  await new Promise(resolve => setTimeout(resolve, 50))
  expect(load).toHaveBeenCalledOnce()

  reconnect()
  window.dispatchEvent(new Event('online'))
  expect(await answer).toBe(true)

  // `load` runs twice here: the first failure, with the server reachable, only makes the next try
  // the last.
  await expect(fetchPatiently(() => Promise.reject(new Error('404')))).rejects.toThrow('404')
})

test.each([429, 503])('a server that answers everything with %s counts as lost until it is ready', async status => {
  vi.spyOn(globalThis, 'fetch').mockResolvedValueOnce(new Response('', { status }))
  expect(await isConnected()).toBe(false)
  expect(await isConnected()).toBe(true)
  vi.restoreAllMocks()
})

test('a failed attempt from before the connection came back doesn’t count', async () => {
  disconnect()
  const answer = isConnected()
  // The event must come after the question has started, as `askServer` clears `networkBack` at its
  // beginning.
  reconnect()
  window.dispatchEvent(new Event('online'))
  expect(await answer).toBe(true)
})
