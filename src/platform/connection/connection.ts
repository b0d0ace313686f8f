import { readonly, ref, watch } from 'vue'
import { deployment } from '../deployment'
import { notTwice } from '../notTwice'

const TIMEOUT = 5000
const ASK_EVERY = 5000

/** A server that is too busy or being restarted gives no page. Of another origin's answer, the status isn't known. */
const isReady = ({ status }: Response) => status < 500 && status !== 429

const lost = ref(false)

/** The last attempt to reach the server failed. It is repeated every few seconds until it succeeds. */
export const offline = readonly(lost)

let nextAttempt: ReturnType<typeof setTimeout>

/** Asks the server whether it can be reached. */
export const isConnected = notTwice(askServer)

/** The browser has found a network while the server was being asked. */
let networkBack = false

async function askServer(): Promise<boolean> {
  networkBack = false
  const address = `${deployment.app ? deployment.serverURL : ''}/deployment.js`
  const signal = AbortSignal.timeout(TIMEOUT)
  const answer = await fetch(address, { method: 'HEAD', mode: 'no-cors', cache: 'no-store', signal }).catch(() => null)
  if (!answer && networkBack) return askServer()
  lost.value = !answer || !isReady(answer)
  clearTimeout(nextAttempt)
  if (lost.value) nextAttempt = setTimeout(isConnected, ASK_EVERY)
  return !lost.value
}

window.addEventListener('online', () => {
  networkBack = true
  if (lost.value) void isConnected()
})

/** Within a component, this ends when the component leaves the page. */
export const onReconnect = (act: () => void) => watch(lost, lost => lost || act(), { flush: 'sync' })

export const whenConnected = () =>
  new Promise<void>(resolve => (lost.value ? watch(lost, () => resolve(), { once: true, flush: 'sync' }) : resolve()))

/** For what the user can't ask for again: if the connection is lost, `load` runs again when it is back. */
export async function fetchPatiently<T>(load: () => Promise<T>, lastTry = false): Promise<T> {
  try {
    return await load()
  } catch (error) {
    const isBack = await isConnected()
    if (isBack && lastTry) throw error
    await whenConnected()
    return fetchPatiently(load, isBack)
  }
}

/** Until then, the first page has the line for itself, in ms. */
const PAGE_LOADED = 3000

/** Fetches code before it is needed: it is there then also without a connection, and after a new version. */
export const fetchSoon = (load: () => Promise<unknown>) =>
  setTimeout(() => fetchPatiently(load).catch(() => {}), PAGE_LOADED)
