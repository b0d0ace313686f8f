import type { Article } from '@/articles/types/Article'
import type { CardItem } from '@/articles/types/CardItem'

// What the server's reports answer; every count is for the days that were asked for.

export interface Responses {
  shares: number
  clicks: number
  likes: number
  comments: number
}

export type ContentType = 'article' | 'pdf' | 'video' | 'image' | 'text'
export type ReportedNetwork = 'linkedIn' | 'facebook' | 'twitter' | 'instagram'

type Clicked = Pick<Responses, 'shares' | 'clicks'>

/** How much somebody has shared, and what came of it. */
export interface InsightSummary extends Responses, Record<ContentType | ReportedNetwork, Responses> {
  /** Different pieces of content: what others have written, and what the person has. */
  articles: number
  media: number
  totalReaders: number
  /** Came to two or more of the person's shares. */
  repeatReaders: number
  /** Sent to single people, by e-mail, text or link; each counts as clicked once at most. */
  deviceShare: Clicked
  /** On web sites. */
  extraNetworks: Clicked
}

export interface OfferSummary {
  offers?: number
  leads: number
}

export interface TopInterestRow {
  /** May hold several terms, separated by commas. */
  Term: string
  Shares: number
  Clicks: number
  'Social Interactions': number
}

/** The best share of a leader. */
export interface TopShare extends Pick<
  Article,
  'videoUrl' | 'comment' | 'activeDate' | 'inActiveDate' | 'sid' | 'sURL' | 'artid'
> {
  type: 'article' | 'Image' | 'Video' | 'Text'
  title?: string
  link?: string
  image?: string
  images?: string[]
  domain?: string
  createdOn?: Article['CreatedOn']
}

export interface LeaderboardEntry {
  uuid: string
  firstName: string
  lastName: string
  pic?: string
  rank: number
  score?: number
  group?: string
  currentUser?: boolean
  topShare?: TopShare
}

export interface UserGroups {
  numberOfClientGroups: number
  groups?: Record<string, string>
}

/** Content that did well: once for the organisation (`fromClient`) and, where the person shared it, once for them. */
export interface TopArticle extends CardItem {
  groupId?: string
  clicks?: number
  totalLikes?: number
  totalComments?: number
}
