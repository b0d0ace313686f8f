import { get } from '@/session/http'
import type { CardItem } from '../types/CardItem'

/**
 * Says whether the organisation has taken an article back; nothing when that couldn't be found out. Only articles of
 * its library can be withdrawn.
 */
export async function articleIsUnscheduled(article: CardItem): Promise<boolean | undefined> {
  const { artid, campaignNotification, composed, rss } = article
  if (!artid || campaignNotification || composed || rss) return false
  const answer = await get<{ success?: boolean; error?: unknown; rescheduled?: boolean }>(
    '/checkUnscheduledArticle',
    { artid },
    { inPassing: true },
  )
  return answer?.success && !answer.error ? !!answer.rescheduled : undefined
}
