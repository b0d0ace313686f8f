import { goesSomewhere } from '@/articles/accounts'
import type { CardItem } from '@/articles/types/CardItem'
import { getSchedule } from '@/shares/ShareArticleService'
import { withMandatoryTags } from './comment/mandatoryTags'
import { startEditing } from './editing'
import { usualTargets } from './media/rules/networkRules'
import { saveFromCard } from './openShareTools'

/** A new user's first share with its moment; nothing when no network is connected. */
export async function prepareFirstShare(article: CardItem): Promise<CardItem | undefined> {
  const socialNetworks = usualTargets(article)
  const slot = goesSomewhere({ ...article, socialNetworks }) ? await getSchedule(article) : undefined
  return slot && { ...article, ...slot, comment: withMandatoryTags(article), origTitle: article.Title }
}

/** Returns whether the share is on the schedule. */
export async function scheduleFirstShare(article: CardItem): Promise<boolean> {
  const editing = startEditing(article, { list: 'firstShare' })
  editing.share.socialNetworks = usualTargets(article)
  await saveFromCard(editing, 'date')
  return !!editing.saved
}
