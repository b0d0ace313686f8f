import type { Article } from '@/articles/types/Article'
import type { CardItem } from '@/articles/types/CardItem'
import { user } from '@/session/UserData'

/** A figure, and where the person stands with it in the organisation. */
interface Standing {
  total: number
  rank: number
  count: number
  average: number
}

type ReviewedNetwork = 'LinkedIn' | 'Facebook' | 'Twitter'

/** A year of somebody's sharing, as the server sums it up in their settings. Every part may be missing. */
export interface YearInReviewSummary {
  /** The year is that of this date. */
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
