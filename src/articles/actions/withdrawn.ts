import { get } from '@/session/http'
import type { CardItem } from '../types/CardItem'

/** Whether the organisation has withdrawn an article from its library; undefined when that can't be found out. */
export async function articleIsUnscheduled(article: CardItem): Promise<boolean | undefined> {
  const { artid, campaignNotification, composed, rss } = article
  if (!artid || campaignNotification || composed || rss) return false
  const answer = await get<{ success?: boolean; error?: unknown; rescheduled?: boolean }>('/checkUnscheduledArticle', {
    artid,
  })
  return answer?.success && !answer.error ? !!answer.rescheduled : undefined
}
