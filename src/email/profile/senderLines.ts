/*
 * Turns a sender's details into the texts of a signature, with a label in place of what is
 * missing.
 */
import { langDoc } from '@/session/LangService'
import type { SenderDetails } from '../records'

/**
 * An empty text counts as missing too, which `??` would let through.
 */
export const orNotAvailable = (text?: string) => text || langDoc.eCommunication.profile.notAvailable.label

/** The first phone with a label, and its extension. */
export function phoneOf(profile: SenderDetails): string {
  const n = ([1, 2, 3, 4] as const).find(n => profile[`phoneLabel${n}`] && profile[`phoneNumber${n}`])
  if (!n) return orNotAvailable()
  const extension = profile[`phoneExtension${n}`]
  return `${profile[`phoneNumber${n}`]}${extension ? ` x ${extension}` : ''}`
}

/**
 * Gives three lines even for an empty profile. Empty second and third address lines leave no extra
 * spaces.
 */
export function addressOf({ addressLine1, addressLine2, addressLine3, city, state, zipCode }: SenderDetails): string[] {
  return [
    [orNotAvailable(addressLine1), addressLine2, addressLine3].filter(Boolean).join(' '),
    `${orNotAvailable(city)}, ${orNotAvailable(state)}`,
    orNotAvailable(zipCode),
  ]
}
