import type { TermImprovementCard } from '@/session/AppSettings'
import type { Article } from './Article'
import type { Share } from './Share'

/** What a card draws: an article, a share of one, or a notice that stands among them. */
export interface CardItem extends Share {
  /** Shown as a notice: `title`, `body` and one button. */
  notification?: boolean
  /** A notice made from an article. */
  campaignNotification?: boolean
  /** Written by the system about a share; without an action of its own it shows how the share is doing. */
  sysGenNotification?: boolean
  sysGenNotificationAction?: boolean
  modalNotification?: boolean
  nid?: string
  title?: string
  body?: string
  buttonLabel?: string
  buttonUrl?: string
  /** Suggests interest terms in place of an article. */
  termImprovement?: boolean

  /** The picture, scaled by the client. */
  frontEndImagePreview?: string
  /** Its related content has been shown already. */
  MLTLink?: string
  /** Its video plays in place of the picture. */
  showVideo?: boolean
  /** Its comment covers the picture of the modern card. */
  commentBox?: boolean
  /** First steps: these cards carry hints. */
  showOnboardingTooltip?: boolean
  readOnlyTooltip?: boolean
}

export type Statistic = 'clicks' | 'likes' | 'comments' | 'shares'

/**
 * What a screen tells the cards that it lists. A screen sets only what it has: every member may be missing, and a
 * missing one counts as no.
 */
export interface CardHost {
  /** The kind of view: a stream's id, "All", "Bookmarks", "Previously Hidden Articles", "CS", "History", … */
  artType?: string
  /** The feed's filter, by which a share tells where it was made. */
  filter?: string
  /** The list on screen. */
  articles?: Article[]
  /** Draws the original card; without it, the person's own choice holds. */
  origCard?: boolean

  // Which screen it is.
  suggested?: boolean
  customSearch?: boolean
  MLTPanel?: boolean
  compose?: boolean
  contact?: boolean
  intro?: boolean
  help?: boolean
  schedule?: boolean
  recommended?: boolean
  draft?: boolean
  history?: boolean
  notifHistory?: boolean
  yearInReview?: boolean
  /** The top articles hold their list here. */
  topPosts?: unknown

  showAsSections?: boolean
  allowShare?: boolean
  allowDelete?: boolean
  allowContentAnalysis?: boolean
  /** What the share button says to a delegate. */
  postLabel?: string
  isFromOnboarding?: boolean
  termImprovementCard?: TermImprovementCard

  // The figure by which a search is sorted.
  sortBySelected?: boolean
  displaySortBy?: boolean
  sortFilter?: string
  selectedSortBy?: Statistic
  /** Which figures the top articles are about. */
  socialInteractionType?: 'clicks' | 'likesAndComments' | (string & {})

  goToUrl?(url: string, article: CardItem): void
  addTerms?(event: Event): void
  loadStreamConfigAndHideCard?(event: Event): void
  loadFilter?(filter: string): void
  loadArticles?(reload: boolean, getNew: boolean, delay?: number): unknown
  loadOnBoarding?(): void
  canViewPdf?(link: string): boolean
  getPdfPerformance?(cid: string | undefined, link: string, sURL: string | undefined): void
}
