import type { Previewed } from '../preview/openPreview'
import type { SingleMessage } from '../records'
import type { Words } from './slots'

/** An e-mail that the user is about to send, with their own words. */
export interface CustomEmail extends Previewed {
  message: SingleMessage
  /** Empty while the e-mail has no words of the user. */
  customizationid: string
  words: Words
  /** What the user has written in the editor and not saved there. */
  written?: Written
  /** The words belong to a sent e-mail: the first change saves them as new ones. */
  isCopy?: boolean
  /** Set for a scheduled e-mail. These words stay until the schedule is saved with new ones. */
  plannedCustomizationid?: string
}

export interface Written {
  subject: string
  words: Words
}

/** Leaves out what the e-mail has from the library. */
export function ownWords({ ecommid, message, ...own }: CustomEmail) {
  return own
}
