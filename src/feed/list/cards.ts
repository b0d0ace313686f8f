import { computed } from 'vue'
import type { CardItem } from '@/articles/types/CardItem'
import type { FeedNotices } from '../notices/notices'
import { TERM_CARD_POSITION, type TermImprovement } from '../notices/termCard'
import type { FeedLoading } from './loading'

/** Adds notices to the articles. The page of a single stream has none. */
export function useFeedCards(
  { articles, artDis, hasAnswered }: FeedLoading,
  { newsComeFirst, isBanner, notification }: FeedNotices,
  { showsTermCard, termCard }: TermImprovement,
  { isAll, showAsSections }: { isAll: boolean; showAsSections: boolean },
) {
  /** In a plain list, a notification that isn't a banner is the first card. */
  const isFirstCard = computed(() => isAll && !showAsSections && !isBanner.value && articles.value.length > 0)

  /** Above the articles, or above the words of an empty list. */
  const notice = computed(() => {
    const shown = notification.value
    if (!hasAnswered.value || !shown || !isAll || isFirstCard.value) return undefined
    return shown.campaignNotification || !newsComeFirst.value ? shown : undefined
  })

  const cards = computed<CardItem[]>(() => {
    const shown: CardItem[] = articles.value.slice(0, artDis.totalToShow)
    if (showsTermCard.value) shown.splice(TERM_CARD_POSITION, 0, termCard)
    return isFirstCard.value && notification.value ? [notification.value, ...shown] : shown
  })

  return { notice, cards }
}
