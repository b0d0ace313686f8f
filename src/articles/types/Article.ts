import type { SharingChannels, Stream } from '@/session/types/Stream'
import type { RSSFeed } from '@/session/types/UserSettings'

/** A date as the server writes it: text, or milliseconds since 1970. */
export type ServerDate = string | number

export interface SharingPermissions extends Partial<SharingChannels> {
  socialNetworkPermissions?: Partial<Record<'linkedin' | 'twitter' | 'facebook' | 'instagram', boolean>>
}

export interface ArticleStatistics {
  clicks?: number
  likes?: number
  comments?: number
  shares?: number
}

/** Where a card stood when its article was shared or bookmarked. */
export interface SharePosition {
  index: number | null
  prevIndex: number | null
  /** What the feed showed: streams, an RSS feed, or the filter's own text. */
  activeStreams: (Stream | RSSFeed | string)[]
  /** How many days back the feed searched; 0.1 is one hour. */
  daysAgo: number | null
}

/** How often the user has shared an article, and when a share is due. */
export interface SharedCounts {
  linkedInSharedCount?: number
  twitterSharedCount?: number
  facebookSharedCount?: number
  instagramSharedCount?: number
  scheduledAt?: ServerDate
}

/** A LinkedIn member or organisation mentioned in a comment. */
export interface LinkedInMention {
  mention: string
  id?: string
  notCompany?: boolean
  vanityName?: string
}

/** A piece of content that can be read and shared. */
export interface Article {
  /** Key of its card, unique across all lists. */
  auid: string
  /** Its id in the organisation's library; articles from the web have none. */
  artid?: string
  Link?: string
  origLink?: string
  /** Opened in place of `Link`, so that the click counts. */
  TrackLink?: string
  sid?: string
  streamTitle?: string
  streamType?: string
  searchType?: string
  cid?: string
  source?: string
  rss?: boolean
  rssLink?: string
  lang?: string

  Title?: string
  origTitle?: string
  Description?: string
  /** Terms, separated by commas. */
  Content?: string
  Domain?: string
  Image?: string
  Images?: string[]
  video?: boolean
  videoUrl?: string
  addedImage?: boolean
  shareFormat?: 'article' | 'pdf' | 'media' | 'email template'

  CreatedOn?: ServerDate
  lastUpdatedOn?: ServerDate
  /** Before this date it can only be read; after `inActiveDate` it can't be shared or bookmarked. */
  activeDate?: ServerDate
  inActiveDate?: ServerDate

  comment?: string
  commentURL?: string
  linkedinMentions?: LinkedInMention[]
  hasAdminComment?: boolean
  suggestedComments?: string[]
  /** Who is mentioned in the suggested comment with this index. */
  suggestedCommentMentions?: { index: number; mentions: LinkedInMention[] }[]
  networkSuggestedComments?: Partial<Record<'LinkedIn' | 'Facebook' | 'Twitter' | 'IG' | 'WebShare', string>>
  HashtagsAndMentions?: string[]
  LockHashtagsAndMentions?: boolean
  sequentialOrder?: number
  /** The moment at which its share has to go out. */
  forceScheduleDate?: ServerDate

  statistics?: ArticleStatistics
  articleSharedCounts?: SharedCounts
  shared?: boolean
  sURL?: string
  bookmarked?: boolean
  suggested?: boolean
  sharingPermissions?: SharingPermissions
  readOnly?: boolean
  /** The delegate who shares or recommends it for an account owner. */
  delegate?: { firstName?: string; lastName?: string; id?: string; email?: string }
  position?: SharePosition
  /** Found by a search. */
  searched?: boolean
  /** An account owner for whom the user acts may share it. */
  advisorCanShare?: boolean
  delegateAdvisorsWithMatchingTags?: unknown[]

  clicks?: number
  userClicks?: number
  orgClicks?: number
  userLikesAndComments?: number
  orgLikesAndComments?: number
  fromClient?: boolean
  client?: boolean
}

/** One like of the user's. Fields that the article lacks are empty. */
export interface ThumbsUpRecord {
  art_domain: string
  art_url: string
  art_title: string
  timestamp: string
}
