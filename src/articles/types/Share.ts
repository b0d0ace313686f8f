import type { Reviewed } from '@/ui/errors/violations'
import type { Article, ServerDate } from './Article'

/** Answer of the compliance service: 0 still checking, 1 compliant, 2 not compliant. */
export type ComplianceResult = 0 | 1 | 2

/** Why a network didn't publish a share. */
export interface SendError {
  type: 'LinkedIn' | 'Twitter' | 'Facebook' | 'IG' | (string & {})
  /** The page or further account; absent for the user's profile. */
  companyId?: string | null
  /**
   * 1: the network connection has expired; 3: the compliance connection has expired; else the network refused the post.
   */
  tcStatus?: number
  message?: string
  error?: { errorCode?: string | number; data?: { error?: { message?: string } } }
}

/** Likes and comments on a share, as each network reports them. */
export interface SocialData {
  LinkedIn?: { likesSummary?: { totalLikes?: number }; commentsSummary?: { aggregatedTotalComments?: number } }[]
  Twitter?: { public_metrics?: { like_count?: number; reply_count?: number; quote_count?: number } }[]
  Facebook?: { id: string; reactions?: { summary?: { total_count?: number } }; comments?: { data?: unknown[] } }[]
  IG?: { like_count?: number; comments_count?: number }[]
}

/** Which targets are chosen. A key is a network, a network with "|||" and an account id, or a web-share page. */
export type Targets = Record<string, boolean>

/** Characters left on each network; below zero, the comment is too long by that many. */
export interface CommentCounts {
  LICommentLength: number
  TWCommentLength: number
  FBCommentLength: number
  IGCommentLength: number
  WebCommentLength: number
}

/** A comment that the service proposes. */
export interface SuggestedQuote {
  quote: string
  /** Without "#". */
  hashtags?: string[]
  /** Sent back when the user takes the proposal, or asks for another. */
  responseId?: string
}

interface Delegation {
  /** Recommended by a delegate: it goes out once the owner accepts it. */
  delegateRec?: boolean
  /** Scheduled by a delegate who may publish for the owner. */
  delegateScheduled?: boolean
  accOwnerAccept?: boolean
}

interface Schedule {
  /** The day ("05 March, 2026") and time ("09:30") of `postTime` in the user's time zone, for the server. */
  date?: string
  time?: string
  /** ISO 8601; if absent, the server chooses a moment. */
  postTime?: ServerDate
  /** The slot that the server proposed; false once the user has chosen a moment. */
  slot?: unknown
  /** Published at once instead of on schedule. */
  postNow?: boolean
  /** To be shared now, but moved to the next quarter of an hour, so that it can be reviewed first. */
  compliantShareNow?: boolean
  posted?: boolean
  currentTimeZone?: number
}

interface Sending {
  socialNetworks?: Targets
  socialNetworksShared?: Targets
  /** The networks' own ids of the posts, by target. */
  mediaIds?: Record<string, string | { updateKey?: string; id?: string }>
  IGShortCodes?: Record<string, string>
  shortCode?: string
  errorArr?: SendError[]
  socialData?: SocialData
  hitCount?: number
}

interface Review extends Reviewed {
  /** Not sent to the compliance service yet. */
  checkCompliance?: boolean
  compliant?: ComplianceResult
  complianceEntId?: string
  compliantShareId?: string
  /** What the last check of a draft's comment said. */
  preCheckDisposition?: string
  policyViolations?: string[]
}

/** How a share was sent from the user's own device. */
interface DeviceShare {
  deviceShare?: boolean
  shareByEmail?: boolean
  shareByDeviceSMS?: boolean
  shareByInAppSMS?: boolean
  generateDirectLink?: boolean
  /** Sent to one contact. */
  contactShare?: boolean
  contactguid?: string
  contactType?: string
}

/** An article that is being shared or has been shared, as the server stores it. */
export interface Share extends Article, Delegation, Schedule, Sending, Review, DeviceShare, Partial<CommentCounts> {
  /** A post that the user wrote. */
  composed?: boolean
  draft?: boolean
  /** False once saved: the next save changes this share instead of making another. */
  fts?: boolean
  /** Made from an earlier share, whose id is `oldSURL`. */
  shareAgain?: boolean
  oldSURL?: string
  artReShareId?: number
  /** The notification from which it was made. */
  nid?: string

  /** Whether the comment may be changed; if absent, the stream decides. */
  isEditable?: boolean
  /** The user changed the comment that came with the article. */
  edited?: boolean
  aiGenComment?: boolean
  /** The server removed characters from the comment that could do harm. */
  commentScrubbed?: boolean
  /** For the reviewers. */
  notes?: string
  quotes?: SuggestedQuote[]
  /** One of several shares, each with the comment for its network. */
  networkSuggested?: boolean

  isUpload?: boolean
  addedComposeMedia?: boolean
  videoDuration?: number
  videoWidth?: number
  videoHeight?: number

  /** An administrator has withdrawn the article. */
  hasUnscheduled?: boolean

  /** Only on what a card draws: its share is being saved. */
  running?: boolean
}

/** Why the server didn't save a share. `error` is the whole text for the user; without `errorType`, it is a code. */
export interface ShareRefusal {
  error?: string
  /** Why the user may not share this at all; with `valid: false`. */
  message?: string
  errorType?:
    | 'ComplianceWrongClient'
    | 'tamselLink'
    | 'articleRemoved'
    | 'InvalidShareData'
    | 'fakeLink'
    | 'userNeedsAWatchOrCalendar'
    | 'brevanoTamselConfig'
    | 'dailyLimit'
  /** With "dailyLimit": the share as it was before. */
  prevDate?: ServerDate
  prevDateFormatted?: string
  prevTime?: string
  prevSelectedNetworks?: Targets
}

/** The server's answer to a save: the share as stored, or why it was refused. */
export interface ShareAnswer extends Share, ShareRefusal {
  valid?: boolean
  /** The account owner for whom it was shared. */
  user?: { firstName: string; lastName: string }
}
