import type { CardItem } from '@/articles/types/CardItem'
import { getSchedule, initSocialNetworks } from '@/shares/ShareArticleService'
import { startEditing } from './editing'
import { saveShare } from './saving/saveShare'

/** A new user's first share with its moment; nothing when no network is connected. */
export async function prepareFirstShare(article: CardItem): Promise<CardItem | undefined> {
  const goesSomewhere = Object.values(initSocialNetworks(article)).some(Boolean)
  const slot = goesSomewhere ? await getSchedule(article) : undefined
  return slot && { ...article, ...slot, origTitle: article.Title }
}

/** Returns whether the share is on the schedule. */
export async function scheduleFirstShare(article: CardItem): Promise<boolean> {
  const outcome = await saveShare(startEditing(article, { list: 'firstShare' }), 'date')
  return outcome?.kind === 'saved'
}
