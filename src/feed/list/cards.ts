import { computed } from 'vue'
import type { CardItem } from '@/articles/types/CardItem'
import type { FeedNotices } from '../notices/notices'
import { TERM_CARD, type TermImprovement } from '../notices/termCard'
import type { FeedLoading } from './loading'

/** What the home feed says above its articles and among them; the page of a stream says nothing. */
export function useFeedCards(
  { articles, artDis, opened }: FeedLoading,
  { givesWay, isBanner, notification }: FeedNotices,
  { showsTermCard, termCard }: TermImprovement,
  { isAll, showAsSections }: { isAll: boolean; showAsSections: boolean },
) {
  /** The notification above the articles; in a plain list only a banner stands there. */
  const notice = computed(() => {
    const shown = notification.value
    if (!opened.value || !shown || !isAll || !(showAsSections || isBanner.value)) return undefined
    return shown.campaignNotification || !givesWay.value ? shown : undefined
  })

  const firstCard = computed(() => (isAll && !showAsSections && !isBanner.value ? notification.value : undefined))

  /** What a list draws: its articles, and among them what isn't one. */
  const cards = computed<CardItem[]>(() => {
    const shown: CardItem[] = articles.value.slice(0, artDis.totalToShow)
    if (showsTermCard.value) shown.splice(TERM_CARD, 0, termCard)
    return firstCard.value ? [firstCard.value, ...shown] : shown
  })

  return { notice, cards }
}
