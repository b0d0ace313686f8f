import { session } from '@/platform/storage'
import { getUUID, user } from '@/session/UserData'
import type { CustomEmail } from './CustomEmail'
import type { Words } from './slots'

/** What somebody has put into an e-mail outlives a reload, until it is scheduled or given up. */
interface Kept {
  /** As the server has it. */
  saved?: Pick<CustomEmail, 'customizationid' | 'subject' | 'words' | 'isCopy'>
  /** As it stands in the editor. */
  written?: { subject: string; words: Words }
}

export const keptAs = (ecommid: string, scheduleid = '') =>
  `unsaved e-mail ${getUUID()} ${user.oid ?? ''} ${ecommid} ${scheduleid}`

export const keptWords = ({ keptAs }: CustomEmail): Kept => session.read(keptAs) ?? {}
export const keepWords = (email: CustomEmail, change: Kept) =>
  session.write(email.keptAs, { ...keptWords(email), ...change })
export const forgetWords = ({ keptAs }: CustomEmail) => session.remove(keptAs)
