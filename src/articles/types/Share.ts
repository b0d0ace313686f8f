import type { Reviewed } from '@/ui/errors/violations'
import type { Article, ServerDate } from './Article'

/** What the compliance service said: 0 it is still looking, 1 fine, 2 not compliant. */
export type ComplianceResult = 0 | 1 | 2

/** Something that kept a network from publishing a share. */
export interface SendError {
  type: 'LinkedIn' | 'Twitter' | 'Facebook' | 'IG' | (string & {})
  /** The page or further account; absent for the profile itself. */
  companyId?: string | null
  /** 1: the authorisation has expired, 3: the compliance connection has, anything else: the network's own refusal. */
  tcStatus?: number
  message?: string
  error?: { errorCode?: string | number; data?: { error?: { message?: string } } }
}

/** How people responded to a share, as each network reports it. */
export interface SocialData {
  LinkedIn?: { likesSummary?: { totalLikes?: number }; commentsSummary?: { aggregatedTotalComments?: number } }[]
  Twitter?: { public_metrics?: { like_count?: number; reply_count?: number; quote_count?: number } }[]
  Facebook?: { id: string; reactions?: { summary?: { total_count?: number } }; comments?: { data?: unknown[] } }[]
  IG?: { like_count?: number; comments_count?: number }[]
}

/** Says yes or no for each target: a network, a network with "|||" and an account id, or a web-share page. */
export type Targets = Record<string, boolean>

/** How many characters more each network takes; below zero, the comment is too long for it by as many. */
export interface CommentCounts {
  LICommentLength: number
  TWCommentLength: number
  FBCommentLength: number
  IGCommentLength: number
  WebCommentLength: number
}

/** A comment that the service proposes, with its own hashtags. */
export interface SuggestedQuote {
  quote: string
  hashtags?: string[]
  /** Names the proposal when the person chooses it, or asks for another. */
  responseId?: string
}

interface Delegation {
  /** Recommended by the delegate: it goes out once the owner accepts it. */
  delegateRec?: boolean
  /** Scheduled by a delegate who may do so. */
  delegateScheduled?: boolean
  delegateHistory?: unknown
  accOwnerAccept?: boolean
}

interface Schedule {
  /** Day ("05 March, 2026") and time ("09:30") in the person's own time; `postTime` is the exact moment. */
  date?: string
  time?: string
  /** ISO 8601. Without one the server chooses a moment. */
  postTime?: ServerDate
  /** The slot that the server proposed; false once the person has chosen a moment. */
  slot?: unknown
  /** Published at once instead of on schedule. */
  postNow?: boolean
  /** Meant for now, and put off to the next quarter of an hour for its review. */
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
  /** The compliance service hasn't got it yet. */
  checkCompliance?: boolean
  compliant?: ComplianceResult
  complianceEntId?: string
  compliantShareId?: string
  /** What a check of the comment said before a draft was put aside. */
  preCheckDisposition?: string
  policyViolations?: string[]
}

/** Sent from the person's own device, and how. */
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

/** An article on its way to the networks, or already there, as the server keeps it. */
export interface Share extends Article, Delegation, Schedule, Sending, Review, DeviceShare, Partial<CommentCounts> {
  /** Written by the person instead of found. */
  composed?: boolean
  draft?: boolean
  /** false once it has been saved: the next save changes it instead of making another. */
  fts?: boolean
  /** It was made from an earlier share, whose id is `oldSURL`. */
  shareAgain?: boolean
  oldSURL?: string
  artReShareId?: number
  /** The notification from which it was made. */
  nid?: string
  /** Made a moment ago, on this page. */
  sharedNow?: boolean

  /** Whether the comment may be changed; without it, the stream says so. */
  isEditable?: boolean
  /** The person has changed the comment that came with the article. */
  edited?: boolean
  /** The comment was written by the service. */
  aiGenComment?: boolean
  /** The server took characters out of the comment that could do harm. */
  commentScrubbed?: boolean
  /** What the person tells the reviewers. */
  notes?: string
  quotes?: SuggestedQuote[]
  /** One of the shares that were made of it for the networks' own comments. */
  networkSuggested?: boolean
  /** One share for each network has been made of it, each with a comment of its own. */
  networkSuggestedCompleted?: boolean

  isUpload?: boolean
  addedComposeMedia?: boolean
  videoDuration?: number
  videoWidth?: number
  videoHeight?: number
  imgIndex?: number

  /** An administrator has withdrawn the article. */
  hasUnscheduled?: boolean

  /** A check of the share is under way. */
  loading?: boolean
  /** The share is being saved. */
  running?: boolean
}

/** Why the server didn't save a share. Without `errorType`, `error` is a code. */
export interface ShareRefusal {
  error?: string
  errorType?:
    | 'ComplianceWrongClient'
    | 'tamselLink'
    | 'articleRemoved'
    | 'InvalidShareData'
    | 'fakeLink'
    | 'userNeedsAWatchOrCalendar'
    | 'brevanoTamselConfig'
    | 'dailyLimit'
  /** With "dailyLimit": how the share stood before. */
  prevDate?: ServerDate
  prevDateFormatted?: string
  prevTime?: string
  prevSelectedNetworks?: Targets
}

/** What the server says to a share: the share as it keeps it, or why it doesn't. */
export interface ShareAnswer extends Share, ShareRefusal {
  valid?: boolean
  /** Whom it was made for. */
  user?: { firstName: string; lastName: string }
}
