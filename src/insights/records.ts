import type { Article } from '@/articles/types/Article'
import type { CardItem } from '@/articles/types/CardItem'

// The answers of the server's reports. Every count is for the days that the request names.

export interface Responses {
  shares: number
  clicks: number
  likes: number
  comments: number
}

export type ContentType = 'article' | 'pdf' | 'video' | 'image' | 'text'
export type ReportedNetwork = 'linkedIn' | 'facebook' | 'twitter' | 'instagram'

type Clicked = Pick<Responses, 'shares' | 'clicks'>

export interface InsightSummary extends Responses, Record<ContentType | ReportedNetwork, Responses> {
  /** How many different articles, and how many different posts with the user's own content, were shared. */
  articles: number
  media: number
  totalReaders: number
  /** Readers of two or more of the user's shares. */
  repeatReaders: number
  /** Shares to single people, by e-mail, text or copied link. Each has one click at most. */
  deviceShare: Clicked
  /** Shares on web sites. */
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

/** A leader's best share. */
export interface TopShare extends Pick<
  Article,
  'videoUrl' | 'comment' | 'activeDate' | 'inActiveDate' | 'sid' | 'sURL' | 'artid'
> {
  /** "Image", "Video" and "Text" are posts; an article's may begin with a capital. */
  type: string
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

/** A successful post. One that the user shared comes twice: with the organisation's figures (`fromClient`), and theirs. */
export interface TopArticle extends CardItem {
  groupId?: string
  clicks?: number
  totalLikes?: number
  totalComments?: number
}
