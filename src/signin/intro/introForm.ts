import { reactive, watch } from 'vue'
import type { InterestTerm } from '@/interests/Terms'
import { session } from '@/platform/storage'
import { getUUID } from '@/session/UserData'

/** What a new user enters in the first steps. */
export interface IntroForm {
  accountEmail: string
  industry: string
  company: string
  /** The user accepts the terms and the privacy policy. */
  TCChecked: boolean
  /** `null` until the interests are loaded. */
  termList: InterestTerm[] | null
}

const key = 'introEntries'

/**
 * Kept in this tab, for this user, until the first steps are done: connecting a network reloads the page, and the
 * session may expire.
 */
export function useIntroForm(): IntroForm {
  const uuid = getUUID()
  const kept = session.read<{ uuid: string; entries: IntroForm }>(key)
  const empty: IntroForm = { accountEmail: '', industry: '', company: '', TCChecked: false, termList: null }
  const form = reactive(kept?.uuid === uuid ? kept.entries : empty)
  if (uuid) watch(form, () => session.write(key, { uuid, entries: form }))
  return form
}

export const forgetIntroForm = () => session.remove(key)
