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
  /** A schedule has these words. A change becomes new words, which only count once the schedule is saved with them. */
  isPlanned?: boolean
}

export interface Written {
  subject: string
  words: Words
}

/** Leaves out what the e-mail has from the library. */
export const ownWords = ({ customizationid, subject, words, written, isCopy, isPlanned }: CustomEmail) => ({
  customizationid,
  subject,
  words,
  written,
  isCopy,
  isPlanned,
})
