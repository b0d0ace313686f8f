import { onScopeDispose } from 'vue'
import { importStatus } from '../ECommunicationData'
import type { ContactJobStatus } from '../records'

const LOOK_EVERY = 3000

/** The latest import or synchronisation of contacts. The server does it in the background, and knows of one only. */
export function useContactJob() {
  let timer: ReturnType<typeof setTimeout> | undefined
  let newest = 0

  function stop() {
    newest++
    clearTimeout(timer)
  }
  onScopeDispose(stop, true)

  /** Looks again and again until it has ended, and answers how. Who asks last is answered. */
  function follow(progress?: (status: ContactJobStatus) => void): Promise<ContactJobStatus> {
    stop()
    const mine = newest
    return new Promise(resolve => {
      async function look() {
        const status = await importStatus({ quiet: true })
        if (mine !== newest) return
        if (status?.success) progress?.(status)
        if (status?.success && !status.pending) resolve(status)
        else timer = setTimeout(look, LOOK_EVERY)
      }
      void look()
    })
  }

  return { follow, stop }
}
