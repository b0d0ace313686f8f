import type { Previewed } from '../preview/openPreview'
import type { SingleMessage } from '../records'
import type { Words } from './slots'

/** An e-mail that is about to go out, with the words that the person has put into it. */
export interface CustomEmail extends Previewed {
  message: SingleMessage
  /** Empty while it goes out as it is in the library. */
  customizationid: string
  words: Words
  /** It went out before with these words, which stay as they were: the first change makes new ones. */
  isCopy?: boolean
  /** Under this name the words outlive a reload. */
  keptAs: string
}
