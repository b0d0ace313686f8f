import { reactive, watch } from 'vue'
import type { InterestTerm } from '@/interests/Terms'
import { session } from '@/platform/storage'
import { getUUID } from '@/session/UserData'

/** What somebody enters in the first steps. */
export interface Entries {
  accountEmail: string
  industry: string
  company: string
  /** The terms and the privacy policy are accepted. */
  TCChecked: boolean
  /** Their interests, once these have been loaded. */
  termList: InterestTerm[] | null
}

const key = 'introEntries'

/**
 * The person's entries, kept in this tab until the first steps are done: connecting a network loads the page anew, and
 * a session may end in between. Nobody else gets to see them.
 */
export function useKeptEntries(): Entries {
  const uuid = getUUID()
  const kept = session.read<{ uuid: string; entries: Entries }>(key)
  const none: Entries = { accountEmail: '', industry: '', company: '', TCChecked: false, termList: null }
  const entries = reactive(kept?.uuid === uuid ? kept.entries : none)
  if (uuid) watch(entries, () => session.write(key, { uuid, entries }))
  return entries
}

export const forgetEntries = () => session.remove(key)
