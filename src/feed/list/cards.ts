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
  /** Above the articles; a plain list has only banners there. */
  const notice = computed(() => {
    const shown = notification.value
    if (!hasAnswered.value || !shown || !isAll || !(showAsSections || isBanner.value)) return undefined
    return shown.campaignNotification || !newsComeFirst.value ? shown : undefined
  })

  const firstCard = computed(() => (isAll && !showAsSections && !isBanner.value ? notification.value : undefined))

  const cards = computed<CardItem[]>(() => {
    const shown: CardItem[] = articles.value.slice(0, artDis.totalToShow)
    if (showsTermCard.value) shown.splice(TERM_CARD_POSITION, 0, termCard)
    return firstCard.value ? [firstCard.value, ...shown] : shown
  })

  return { notice, cards }
}
