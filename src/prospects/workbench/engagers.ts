import { toDate } from '@/ui/format/dates'
import type { SocialInteraction } from '../records'

/** The reactions of one person, the newest first. It has their current name and picture. */
export type EngagerGroup = [SocialInteraction, ...SocialInteraction[]]

export const timeOf = (interaction: SocialInteraction) => toDate(interaction['Date/time engaged'])?.getTime() ?? 0

/** The person who reacted last comes first. */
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
