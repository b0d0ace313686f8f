import { onScopeDispose, watch } from 'vue'
import { session } from '@/platform/storage'
import { root } from '@/session/root'
import { accountKey } from '@/session/UserData'
import type { CustomEmail } from './customizing/CustomEmail'
import type { Words } from './customizing/slots'
import type { RecipientIds, ScheduleWish } from './ECommunicationData'

/** What the user has entered for an e-mail or a series. It outlives a reload and a new sign-in. */
interface Unsaved {
  /** Words that the server has, but not yet as part of a schedule. */
  saved?: Pick<CustomEmail, 'customizationid' | 'subject' | 'words' | 'isCopy'>
  /** Words that only the editor has. */
  written?: { subject: string; words: Words }
  choice?: Choice
  lost?: Unanswered
}

export interface Choice {
  recipients: RecipientIds
  deliverOn?: string
  active?: boolean
}

/** A request to schedule an e-mail that got no answer: the server may have scheduled it or not. */
export interface Unanswered {
  wish: ScheduleWish
  /** When it was sent, in ms. */
  at: number
}

export const unsavedKey = (...ids: string[]) => ['unsaved e-mail', accountKey(), ...ids].join(' ')

export const unsaved = (key: string): Unsaved => session.read(key) ?? {}
export const keepUnsaved = (key: string, change: Unsaved) => session.write(key, { ...unsaved(key), ...change })
export const forgetUnsaved = (key: string) => session.remove(key)

/** Keeps the choice of a page while it is unsaved. `choice` answers nothing as long as the recipients are loading. */
export function keepChoice(key: string, isUnsaved: () => boolean, choice: () => Choice | undefined) {
  watch(choice, chosen => chosen && keepUnsaved(key, { choice: isUnsaved() ? chosen : undefined }))
  onScopeDispose(() => {
    // A user whose session has expired comes back to the page after signing in.
    if (root.userSignedIn) forgetUnsaved(key)
  }, true)
}
