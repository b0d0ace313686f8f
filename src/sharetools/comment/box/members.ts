import type { LinkedInMention } from '@/articles/types/Article'
import { get } from '@/session/http'

/** A person or company that can be mentioned on LinkedIn. */
export interface Member {
  name: string
  /** Ends in ":" and the id. */
  member: string
  headline?: string
  profilePicture?: string
  notCompany?: boolean
  vanityName?: string
}

/** Each member once; none when the search fails. */
export async function searchMembers(search: string): Promise<Member[]> {
  const found = await get<Member[]>('/liMentionsTypeahead', { search }, { quiet: true })
  if (!Array.isArray(found)) return []
  return found.filter(({ member }, place) => !found.slice(0, place).some(earlier => earlier.member.includes(member)))
}

/** The record by which the server finds a mentioned member. */
export const mentionOf = ({ member, name, notCompany, vanityName }: Member): LinkedInMention => ({
  mention: name,
  id: member.split(':').at(-1),
  ...(notCompany && { notCompany }),
  ...(vanityName && { vanityName }),
})
