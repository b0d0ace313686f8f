import { toDate } from '@/ui/format/dates'
import type { SocialInteraction } from '../records'

/** What one person has said to posts, the newest first: that one tells who they are. */
export type EngagerGroup = [SocialInteraction, ...SocialInteraction[]]

export const timeOf = (interaction: SocialInteraction) => toDate(interaction['Date/time engaged'])?.getTime() ?? 0

/** Whoever has reacted last comes first. */
export function aggregateByEngager(interactions: SocialInteraction[]): EngagerGroup[] {
  const newestFirst = interactions
    .map(interaction => ({ interaction, time: timeOf(interaction) }))
    .sort((a, b) => b.time - a.time)
  const groups = new Map<string, EngagerGroup>()
  for (const { interaction } of newestFirst) {
    const group = groups.get(interaction.engagerId)
    if (group) group.push(interaction)
    else groups.set(interaction.engagerId, [interaction])
  }
  return [...groups.values()]
}
