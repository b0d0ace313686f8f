import { langDoc } from '@/session/LangService'
import type { SenderDetails } from '../records'

/** How the data of a sender read; what isn't known says so. */
export const shown = (text: string | undefined) => text || langDoc.eCommunication.profile.notAvailable.label

/** The first phone that has a name, with its extension. */
export function phoneOf(profile: SenderDetails): string {
  const n = ([1, 2, 3, 4] as const).find(n => profile[`phoneLabel${n}`] && profile[`phoneNumber${n}`])
  if (!n) return shown('')
  const extension = profile[`phoneExtension${n}`]
  return `${profile[`phoneNumber${n}`]}${extension ? ` x ${extension}` : ''}`
}

export function addressOf({ addressLine1, addressLine2, addressLine3, city, state, zipCode }: SenderDetails): string[] {
  return [
    [shown(addressLine1), addressLine2, addressLine3].filter(Boolean).join(' '),
    `${shown(city)}, ${shown(state)}`,
    shown(zipCode),
  ]
}
