import type { CardItem } from '@/articles/types/CardItem'
import { getSchedule, initSocialNetworks } from '@/shares/ShareArticleService'
import { startEditing } from './editing'
import { saveShare } from './saving/saveShare'

/** Finds out when a first share would go out; nothing comes while it couldn't go anywhere. */
export async function prepareFirstShare(article: CardItem): Promise<CardItem | undefined> {
  const goesSomewhere = Object.values(initSocialNetworks(article)).some(Boolean)
  const slot = goesSomewhere ? await getSchedule(article) : undefined
  return slot && { ...article, ...slot, origTitle: article.Title }
}

/** Puts the first share of somebody new on the schedule. Says whether it is there. */
export async function scheduleFirstShare(article: CardItem): Promise<boolean> {
  const outcome = await saveShare(startEditing(article, { list: 'firstShare' }), 'date')
  return outcome?.kind === 'saved'
}
