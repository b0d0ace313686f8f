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

/** An article on its way to the networks, or already there. */
export interface Share extends Article, Reviewed {
  /** Written by the person instead of found. */
  composed?: boolean
  draft?: boolean
  /** Published at once instead of on schedule. */
  postNow?: boolean
  posted?: boolean
  /** Made a moment ago, on this page. */
  sharedNow?: boolean
  /** A check of the share is under way. */
  loading?: boolean
  /** The share is being saved. */
  running?: boolean

  /** Day ("05 March, 2026") and time ("09:30") of the schedule; `postTime` is the exact moment. */
  date?: string
  time?: string
  schTime?: ServerDate
  postTime?: ServerDate
  forceScheduleDate?: ServerDate

  socialNetworks?: Targets
  socialNetworksShared?: Targets
  /** The networks' own ids of the posts, by target. */
  mediaIds?: Record<string, string | { updateKey?: string; id?: string }>
  IGShortCodes?: Record<string, string>
  shortCode?: string
  errorArr?: SendError[]
  socialData?: SocialData
  hitCount?: number

  checkCompliance?: boolean
  compliant?: ComplianceResult
  /** An administrator has withdrawn the article. */
  hasUnscheduled?: boolean
  /** Recommended by a delegate. */
  delegateRec?: boolean

  /** Sent from the person's own device, and how. */
  deviceShare?: boolean
  shareByEmail?: boolean
  shareByDeviceSMS?: boolean
  shareByInAppSMS?: boolean
  generateDirectLink?: boolean

  /** One share for each network has been made of it, each with a comment of its own. */
  networkSuggestedCompleted?: boolean
  quotes?: { quote: string }[]
}
