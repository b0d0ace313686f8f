/*
 * Reports a save as one tracked event, chosen by whether the article was shared before and then by
 * the type, and marks that the user has acted.
 */
import { rulesOf } from '@/articles/types/cardRules'
import type { Share } from '@/articles/types/Share'
import { pendoTrackShareEvents } from '@/session/analytics'
import { root } from '@/session/root'
import { toDate } from '@/ui/format/dates'
import type { Editing } from '../editing'

/**
 * Must stay ascending, as the first limit that fits wins: an article of 5.5 days counts as 5 and
 * gets the text for 7.
 */
const ages: [days: number, text: string][] = [
  [1, 'Less than 1 day old'],
  [3, 'Less than 3 days old'],
  [7, 'Less than 1 week old'],
  [14, 'Less than 2 weeks old'],
  [30, 'Less than 1 month old'],
]
const DAY = 86_400_000

export function calculateArticleAgeWhenShared({ CreatedOn }: Pick<Share, 'CreatedOn'>): string {
  // Without a date the age is infinite and no limit fits, so the last text is used.
  const created = toDate(CreatedOn)?.getTime() ?? -Infinity
  const days = Math.floor((Date.now() - created) / DAY)
  return ages.find(([most]) => days <= most)?.[1] ?? 'More than 1 month old'
}

export function noteAction() {
  if (root.userExploresWithoutTakingAction) root.userExploresWithoutTakingAction.isActionTaken = true
}

export function reportSave({ card, changedMoment, host }: Editing, type: string, wasShared: boolean) {
  const moment = { modifiedScheduleTime: changedMoment }
  const about = {
    thirdPartyShare: !card.artid && rulesOf(host).stage !== 'written',
    articleAgeWhenShared: calculateArticleAgeWhenShared(card),
  }
  // An update wins over the type and carries no article age.
  if (wasShared) pendoTrackShareEvents('Schedule Share Button (Updated Share)', moment)
  else if (type === 'now') pendoTrackShareEvents('Share Now Link', about)
  else if (type === 'week') pendoTrackShareEvents('Auto Schedule Share Button (Initial Share)', about)
  else pendoTrackShareEvents('Schedule Share Button (Initial Share)', { ...moment, ...about })
  noteAction()
}
