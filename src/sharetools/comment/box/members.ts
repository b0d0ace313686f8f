import type { LinkedInMention } from '@/articles/types/Article'
import { get } from '@/session/http'

/** A person or company that can be mentioned on LinkedIn. */
export interface Member {
  name: string
  /** Ends in ":" and the id. */
  member: string
  headline?: string
  profilePicture?: string
  /** A person. */
  notCompany?: boolean
  vanityName?: string
}

/** The members with such a name, each once; none when that couldn't be found out. */
export async function searchMembers(search: string): Promise<Member[]> {
  const found = await get<Member[]>('/liMentionsTypeahead', { search }, { quiet: true })
  if (!Array.isArray(found)) return []
  return found.filter(({ member }, place) => !found.slice(0, place).some(earlier => earlier.member.includes(member)))
}

/** By what the server knows whom a name in a comment means. */
export const mentionOf = ({ member, name, notCompany, vanityName }: Member): LinkedInMention => ({
  mention: name,
  id: member.split(':').at(-1),
  ...(notCompany && { notCompany }),
  ...(vanityName && { vanityName }),
})
