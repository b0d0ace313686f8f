import { onScopeDispose } from 'vue'
import { local } from '@/platform/storage'
import { user } from '@/session/UserData'
import { importNotified, importStatus } from '../ECommunicationData'
import type { ContactJobStatus } from '../records'

const POLL_INTERVAL = 3000
const SYNCED = 'syncedContactsOf'

/** The server doesn't say whether its latest job is an import or a synchronisation: the browser remembers it. */
export const noteSync = () => local.set(SYNCED, user.settings.uuid!)
export const isSync = () => local.get(SYNCED) === user.settings.uuid

/** Tells the server that the user has seen the result. Only then does it take the next file. */
export function acknowledgeJob() {
  local.remove(SYNCED)
  return importNotified()
}

/** Follows the latest import or synchronisation of contacts on the server. */
export function useContactJob() {
  let timer: ReturnType<typeof setTimeout> | undefined
  let newest = 0

  function stop() {
    newest++
    clearTimeout(timer)
  }
  onScopeDispose(stop, true)

  /** Answers how the job ended. A new call takes the place of the one before, which never answers. */
  function follow(progress?: (status: ContactJobStatus) => void): Promise<ContactJobStatus> {
    stop()
    const mine = newest
    return new Promise(resolve => {
      async function poll() {
        const status = await importStatus({ quiet: true })
        if (mine !== newest) return
        if (status?.success) progress?.(status)
        if (status?.success && !status.pending) resolve(status)
        else timer = setTimeout(poll, POLL_INTERVAL)
      }
      void poll()
    })
  }

  return { follow, stop }
}
