import { readonly, ref, watch } from 'vue'
import { deployment } from '../deployment'
import { notTwice } from '../notTwice'

const ANSWER_WITHIN = 5000
const LOOK_EVERY = 5000

const lost = ref(false)

/** Nothing has arrived lately. While that is so, the server is asked now and then whether it is there again. */
export const offline = readonly(lost)

let nextLook: ReturnType<typeof setTimeout>

/** Says whether the server can be reached: asked when something hasn't arrived, or wouldn't come back if it failed. */
export const isConnected = notTwice(ask)

/** The browser has found a network since the server was last asked. */
let networkBack = false

async function ask(): Promise<boolean> {
  networkBack = false
  const address = `${deployment.app ? deployment.serverURL : ''}/deployment.js`
  const signal = AbortSignal.timeout(ANSWER_WITHIN)
  const answer = await fetch(address, { method: 'HEAD', mode: 'no-cors', cache: 'no-store', signal }).catch(() => null)
  if (!answer && networkBack) return ask()
  lost.value = !answer
  clearTimeout(nextLook)
  if (lost.value) nextLook = setTimeout(isConnected, LOOK_EVERY)
  return !lost.value
}

window.addEventListener('online', () => {
  networkBack = true
  if (lost.value) void isConnected()
})

/** Calls back each time that the connection returns; within a component, for as long as that is on the page. */
export const onReconnect = (act: () => void) => watch(lost, lost => lost || act(), { flush: 'sync' })

/** Settles as soon as the connection is there. */
export const whenConnected = () =>
  new Promise<void>(resolve => (lost.value ? watch(lost, () => resolve(), { once: true, flush: 'sync' }) : resolve()))

/** Fetches what nobody asks for again: when it gets lost with the connection, it comes once that is back. */
export async function fetchPatiently<T>(load: () => Promise<T>, lastTry = false): Promise<T> {
  try {
    return await load()
  } catch (error) {
    const there = await isConnected()
    if (there && lastTry) throw error
    await whenConnected()
    return fetchPatiently(load, there)
  }
}
