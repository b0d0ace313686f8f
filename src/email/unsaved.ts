import { session } from '@/platform/storage'
import { accountKey } from '@/session/UserData'
import type { CustomEmail } from './customizing/CustomEmail'
import type { Words } from './customizing/slots'
import type { RecipientIds } from './ECommunicationData'
import type { Lost } from './sending/scheduleOnce'

/** What somebody has put into an e-mail or a series outlives a reload, until it is saved or given up. */
interface Unsaved {
  /** Words as the server has them. */
  saved?: Pick<CustomEmail, 'customizationid' | 'subject' | 'words' | 'isCopy'>
  /** Words as they stand in the editor. */
  written?: { subject: string; words: Words }
  choice?: Choice
  lost?: Lost
}

/** Who gets it, and from when on or whether at all. */
export interface Choice {
  recipients: RecipientIds
  deliverOn?: string
  active?: boolean
}

export const unsavedKey = (...ids: string[]) => ['unsaved e-mail', accountKey(), ...ids].join(' ')

export const unsaved = (key: string): Unsaved => session.read(key) ?? {}
export const keepUnsaved = (key: string, change: Unsaved) => session.write(key, { ...unsaved(key), ...change })
export const forgetUnsaved = (key: string) => session.remove(key)
