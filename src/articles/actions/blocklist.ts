import type { BlocklistEntry, SaveReason } from '@/session/types/UserSettings'
import { updateSettings, user } from '@/session/UserData'
import type { CardItem } from '../types/CardItem'

/** The most sites that a person can block or limit. */
export const MAX_BLOCKLIST_ITEMS = 25

export const blocklist = () => user.settings.blocklist ?? []

/** The list without one site, which is blocked, limited or let in again. */
export const otherSites = (domain?: string) => blocklist().filter(entry => entry.domain !== domain)

/** The person sees fewer articles from the site of this one. */
export const isLimited = ({ Domain }: CardItem) => blocklist().some(entry => entry.domain === Domain && entry.limit > 0)

/** Puts a new list in force and saves it; the former one returns when the server refuses. Says whether it was saved. */
export async function saveBlocklist(list: BlocklistEntry[], reason: SaveReason): Promise<boolean> {
  const record = user.settings
  const before = record.blocklist
  record.blocklist = list
  const ours = record.blocklist
  const saved = await updateSettings(record, reason)
  // Unless the person has changed it again meanwhile.
  if (record.blocklist === ours) record.blocklist = saved ? (saved.blocklist ?? list) : before
  return !!saved
}
