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

const idOf = ({ member }: Member) => member.split(':').at(-1)

/** Each member once; none when the search fails. */
export async function searchMembers(search: string): Promise<Member[]> {
  const found = await get<Member[]>('/liMentionsTypeahead', { search }, { quiet: true })
  if (!Array.isArray(found)) return []
  return found.filter((member, index) => found.findIndex(other => idOf(other) === idOf(member)) === index)
}

/** The record by which the server finds a mentioned member. */
export function mentionOf(member: Member): LinkedInMention {
  const { name, notCompany, vanityName } = member
  return { mention: name, id: idOf(member), ...(notCompany && { notCompany }), ...(vanityName && { vanityName }) }
}
