import { onScopeDispose } from 'vue'
import { local } from '@/platform/storage'
import { user } from '@/session/UserData'
import { importNotified, importStatus, JOB_APPEARS } from '../ECommunicationData'
import type { ContactJobStatus } from '../records'

const SYNCED = 'syncedContactsOf'

/** The server doesn't say whether its latest job is an import or a synchronisation: the browser remembers it. */
export const noteSync = () => local.set(SYNCED, user.settings.uuid!)
export const isSync = () => local.get(SYNCED) === user.settings.uuid

/** Tells the server that the user has seen the result. Only then does it take the next file. */
export function acknowledgeJob() {
  local.remove(SYNCED)
  return importNotified()
}

/** False while the server still answers with the status that was `known` when a new job began. */
const isNews = (status: ContactJobStatus, known: ContactJobStatus) =>
  status.pending || !status.notified || status.status?.lastUpdated !== known.status?.lastUpdated

/** Follows the latest import or synchronisation of contacts on the server. */
export function useContactJob() {
  let timer: ReturnType<typeof setTimeout> | undefined
  let newest = 0

  function stop() {
    newest++
    clearTimeout(timer)
  }
  let isOver = false
  onScopeDispose(() => {
    isOver = true
    stop()
  }, true)

  /**
   * Answers how the job ended that began after the `known` status, or that was running then. A new call takes the place of
   * the one before, which never answers.
   */
  function follow(known: ContactJobStatus, progress?: (status: ContactJobStatus) => void): Promise<ContactJobStatus> {
    stop()
    const mine = newest
    return new Promise(resolve => {
      async function poll() {
        const status = await importStatus({ quiet: true })
        if (mine !== newest) return
        const isThere = status?.success && isNews(status, known)
        if (isThere) progress?.(status)
        if (isThere && !status.pending) resolve(status)
        else timer = setTimeout(poll, JOB_APPEARS)
      }
      if (!isOver) timer = setTimeout(poll, JOB_APPEARS)
    })
  }

  return { follow, stop }
}
