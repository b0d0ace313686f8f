import { onScopeDispose } from 'vue'
import { local } from '@/platform/storage'
import { user } from '@/session/UserData'
import { importNotified, importStatus } from '../ECommunicationData'
import type { ContactJobStatus } from '../records'

const LOOK_EVERY = 3000
const SYNCED = 'syncedContactsOf'

/** The service doesn't tell what its latest job is; the browser remembers that it asked for a synchronisation. */
export const noteSync = () => local.set(SYNCED, user.settings.uuid!)
export const isSync = () => local.get(SYNCED) === user.settings.uuid

/** The service takes the next job once the person has seen how the last one ended. */
export function acknowledgeJob() {
  local.remove(SYNCED)
  return importNotified()
}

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
