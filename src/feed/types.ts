import type { SharingChannels } from '@/session/types/Stream'

/** A date as the server writes it: a text, or milliseconds since 1970. */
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

/** How often the person has shared an article, and when a share is due. */
export interface SharedCounts {
  linkedInSharedCount?: number
  twitterSharedCount?: number
  facebookSharedCount?: number
  instagramSharedCount?: number
  scheduledAt?: ServerDate
}

/** A piece of content that can be read and shared. */
export interface Article {
  /** Key of its card, unique over all lists. */
  auid: string
  /** Its place in the organisation's library; articles from the web have none. */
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
  /** Read-only before this date, and neither shared nor bookmarked after `inActiveDate`. */
  activeDate?: ServerDate
  inActiveDate?: ServerDate

  comment?: string
  commentURL?: string
  linkedinMentions?: { mention: string; vanityName: string }[]
  hasAdminComment?: boolean
  suggestedComments?: string[]
  HashtagsAndMentions?: string[]
  LockHashtagsAndMentions?: boolean
  sequentialOrder?: number

  statistics?: ArticleStatistics
  articleSharedCounts?: SharedCounts
  shared?: boolean
  sURL?: string
  bookmarked?: boolean
  suggested?: boolean
  sharingPermissions?: SharingPermissions
  readOnly?: boolean
  delegate?: { firstName: string; lastName: string }
  advisorCanShare?: boolean
  delegateAdvisorsWithMatchingTags?: unknown[]

  userClicks?: number
  orgClicks?: number
  userLikesAndComments?: number
  orgLikesAndComments?: number
  fromClient?: boolean
  client?: boolean
}
