import type { Previewed } from '../preview/openPreview'
import type { SingleMessage } from '../records'
import type { Words } from './slots'

/** An e-mail that the user is about to send, with their own words. */
export interface CustomEmail extends Previewed {
  message: SingleMessage
  /** Empty while the e-mail has no words of the user. */
  customizationid: string
  words: Words
  /** The words belong to a sent e-mail: the first change saves them as new ones. */
  isCopy?: boolean
  /** The key under which unsaved words are kept. */
  keptAs: string
}
