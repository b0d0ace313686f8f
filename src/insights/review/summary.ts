import type { Article } from '@/articles/types/Article'
import type { CardItem } from '@/articles/types/CardItem'
import { user } from '@/session/UserData'

/** A figure, and the user's rank with it in the organisation. */
interface Standing {
  total: number
  rank: number
  count: number
  average: number
}

type ReviewedNetwork = 'LinkedIn' | 'Facebook' | 'Twitter'

/** A year of the user's shares. It comes with the settings; every part may be missing. */
export interface YearInReviewSummary {
  /** A day in the year that the review is about. */
  date: string
  shares?: Standing & { articles: number }
  mostReadArticle?: CardItem
  topClientArticle?: Article & { hitCount: number }
  networkPerformance?: Partial<Record<`${ReviewedNetwork}${'Clicks' | 'Shares'}`, number>>
  topClientTerms?: { Term: string; Clicks: number; 'Click Engagement': number }[]
  totalDomains?: number
  topDomains?: { domain: string; engagement: number; clicks: number; shares: number }[]
  readerLocations?: { location: string }[]
  readers?: Standing & { totalPreviousYear: number }
  clickShare?: Omit<Standing, 'total'> & { ratio: number }
  repeatReaders?: Standing
  weeksShared?: Standing & { weeks: number }
}

export const yearSummary = () => (user.settings.yearInReview ?? undefined) as YearInReviewSummary | undefined
export const yearOf = ({ date }: YearInReviewSummary) => new Date(date).getFullYear()
