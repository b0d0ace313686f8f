import type { AICommentPreference } from './AICommentPreference'
import type { DisObj } from './DisObj'
import type { EntTools } from './EntTools'
import type { SocialNetworks } from './NetworkAccount'
import type { ServerMessage } from './ServerMessage'
import type { Stream } from './Stream'

export interface Profile {
  firstName: string
  lastName: string
  email: string
  pic?: string
  headline?: string
  company?: string
  companyArr?: string[]
  industries?: string[]
  industry?: string
  subIndustries?: string | string[]
  profileType?: 'LinkedIn' | 'Facebook' | 'Twitter'
  searchCats?: { PERS: string[]; PROF: string[] }
  timezone?: string | null
  timezoneOffset?: number | null
  timezoneDSTOffset?: number | null
}

export interface RSSFeed {
  title: string
  link: string
  icon?: string
}

/** `limit` is the largest number of articles from this domain; 0 blocks it. */
export interface BlocklistEntry {
  domain: string
  limit: number
}

/** A place where the server looks for leads. */
export interface FoundLocation {
  _id: { city: string; state: string; country: string }
  /** How many people the server knows there. */
  count?: number
}

/** A person whose reactions aren't listed: never again, until their next reaction, or until a date. */
export interface DismissedLead {
  engagerId: string
  /** In ms: a later reaction shows the person again. */
  lastInteraction: number | null
  /** In ms. */
  expiry: number | null
}

/** null: the user doesn't get this switch. */
export type NotificationSwitch = boolean | null

export interface NotificationSwitches {
  readNotify: NotificationSwitch
  queueNotify: NotificationSwitch
  reportNotify: NotificationSwitch
  achievementsNotify: NotificationSwitch
  recommendNotify: NotificationSwitch
  readPushNotify: NotificationSwitch
  queuePushNotify: NotificationSwitch
  firstCardPushNotify: NotificationSwitch
}

/** How far the user is in the first steps. */
export interface FirstTimeMarkers {
  wt?: number
  sDef?: boolean
  sDR?: boolean
  pdfExtract?: boolean
}

export type ContentLanguage = 'en' | 'fr' | 'es' | 'it' | 'pt' | 'de'

/** All that the server knows about a user. A visitor's record has little more than `disObj`. */
export interface UserSettings {
  uuid?: string
  valid?: boolean
  error?: string
  /** Present until the first steps are done. */
  intro?: unknown
  serverMsg?: ServerMessage
  profile?: Profile
  origLoginDate?: string
  isDev?: boolean
  demo?: boolean
  publish?: boolean

  entTools?: EntTools
  disObj?: DisObj

  socialNetworks?: SocialNetworks
  artStreams?: Record<string, Stream>
  sURLDomain?: string
  disableFB?: boolean
  aiCommentPref?: AICommentPreference

  RSS?: RSSFeed[]
  blocklist?: BlocklistEntry[]
  langs?: Partial<Record<ContentLanguage, boolean>>
  langSelArr?: string[]
  langSelLogin?: boolean

  prospect?: boolean
  engage?: boolean
  locations?: FoundLocation[]
  dismissedLeads?: DismissedLead[]
  hideInternalLeads?: boolean
  canCollectSocialInteractionData?: boolean

  allowTimezone?: boolean
  allowOnBoardingTooltips?: boolean
  /** Absent counts as true. */
  isLeaderOptIn?: boolean
  defaultECommTabOption?: number
  notifications?: NotificationSwitches
  GDRP?: { TCChecked: boolean; date: string }
  msg?: FirstTimeMarkers
  yearInReview?: unknown
}

/** Says what has changed in the record, which is always saved whole. */
export type SaveReason =
  | 'addLocation'
  | 'deleteLocation'
  | 'set locations'
  | 'addRSS'
  | 'deleteRSS'
  | 'allowTimezone'
  | 'articleStream toggle'
  | 'pinnedStream'
  | 'enrollAP'
  | 'unrollAP'
  | 'clearAPNetworks'
  | 'clearNetworkDefaults'
  | 'blocklist__applylimit'
  | 'blocklist__removeDomain'
  | 'deleteBlocklist'
  | 'canCollectSocialInteractionData'
  | 'hideInternalLeads'
  | 'isLeaderOptIn'
  | 'cardToggle'
  | 'clearServerMsg'
  | 'dismissedLeads'
  | 'restoreDismissedLeads'
  | 'eCommTabUpdate'
  | 'emailUpdate'
  | 'facebookPubWarning'
  | 'GDRP'
  | 'introDone'
  | 'languageToggle'
  | 'msgUpdate'
  | 'notificationUpdates'
  | 'onBoardingTooltips'
  | 'set client email msg seen'
  | 'setIGValid'
  | 'socialUpdates'
  | 'updateAICommentPref'
  | 'updateCategories'
  | 'updateCustomWebShare'
  | 'updateWebShareIcons'
