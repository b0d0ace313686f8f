import type { AICommentPreference } from './AICommentPreference'
import type { ClientDelegationPermissions, DelegationLink } from './DelegationLink'
import type { SharingChannels } from './Stream'

interface SharingFlags {
  allowEmail?: boolean
  allowAppEmail?: boolean
  allowAppSMS?: boolean
  smsEnabled?: boolean
  smsProvider?: 'celltrust' | 'twilio' | 'infobip' | 'zendry'
  /** The addresses of the secure-SMS provider's app and web portal; "{0}" stands for the text. */
  celltrustProtocols?: { device?: string; web?: string }
  mailProtocols?: { device?: string; web?: string }
  /** A notice before each share by e-mail, and when the user last saw it. */
  emailMsg?: { msg: string; chk?: string }
  copyLink?: boolean
  suggest?: boolean
  hasExtraNetworks?: boolean
  /** Only streams with `webshare` may go to the web-share page. */
  stExNet?: boolean
  /** Only an explicit false forbids composing. */
  compose?: boolean
  composePermissions?: SharingChannels
  allowContentSpecificPermissions?: boolean
}

interface ComplianceFlags {
  compliance?: boolean
  complianceExempt?: boolean
  skipComplianceCurated?: boolean
  skipCompliance3rdParty?: boolean
  skipComplianceComposed?: boolean
  enableCompliancePreCheck?: boolean
  preCheckSyndicateId?: string
  complianceLink?: string
  allowComplianceNotes?: boolean
  hideManageProfile?: boolean
}

interface DelegationFlags {
  allowDelegation?: boolean
  /** May have delegates. */
  allowDel?: boolean
  delegates?: Record<string, DelegationLink>
  accOwners?: Record<string, DelegationLink>
  adminDelegate?: Record<string, DelegationLink>
  allowDelegateSocialUpdate?: boolean
  allowSuperPublisher?: boolean
  clientDelPerm?: ClientDelegationPermissions
}

interface ComposeFlags {
  allowFrontendPdfCompose?: boolean
  allowFrontendVideoCompose?: boolean
  allowFrontendShareVideoFromKaltura?: boolean
  /** Hosts from whose pages a post may take the video, separated by semicolons. */
  listofAllowableVideoExtractionDomains?: string
  /** Only an explicit false hides the image upload. */
  imgOnly?: boolean
  imageUploadConsent?: boolean
  allowPdfCuration?: boolean
  allowVideoCuration?: boolean
  allowCustomEdit?: boolean
  aiGeneratedUserComments?: boolean
  aiGeneratedUserCommentsWithChatGPT?: boolean
  aiCommentPref?: Partial<AICommentPreference>
  useOldShareModal?: boolean
  allowNetworkSuggestedComments?: boolean
  enableLinkedInMentions?: boolean
  allowMoreLikeThis?: boolean
}

interface FeedFlags {
  allowSectionView?: boolean
  rss?: boolean
  search?: boolean
  allowProfSearches?: boolean
  allowBrevanoStreams?: boolean
  hasExpiringRecommendedArticles?: boolean
  experimentalMode?: boolean
}

interface ReportFlags {
  leaderboards?: boolean
  excludeFromReports?: boolean
  allowLeaderBoardGroupFilter?: boolean
  allowYearInReview?: boolean
  allowContentAnalysis?: boolean
  allowOffers?: boolean
  enableSocialInteractionLeads?: boolean
  allowSocialInteractionCapture?: boolean
  crmEnabled?: boolean
  allowNotifications?: boolean
  allowFeedback?: boolean
  /** Mailboxes for feedback, separated by ";". */
  feedbackTo?: string
}

export interface ECommunicationSettings {
  showContacts?: boolean
  createContacts?: boolean
  updateContacts?: boolean
  importContacts?: boolean
  showContactSync?: boolean
  syncCRMContacts?: boolean
  showMailingList?: boolean
  createMailingList?: boolean
  updateMailingList?: boolean
  importMailingList?: boolean
  showProfileSync?: boolean
  syncSocialAccountEntityConfig?: boolean
  enableTeamSignature?: boolean
  enableAdvisorEditing?: boolean
  advisorEditingReviewEngine?: string
  advisorEditingReviewMinimumRecipients?: number
  enableOneTimeEditableType?: boolean
  enableOneTimeBookmarking?: boolean
  /** Absent: "subscribe". */
  defaultDashboardLibraryPanel?: string
  showDuplicateEmail?: boolean
}

interface OtherFlags {
  allowOnboardingIntro?: boolean
  /** By language code; the body is markup and holds "[title]". */
  onboardingIntro?: Record<string, { body: string; videoUrl?: string }>
  allowExtendedOnboarding?: boolean
  allowECommunication?: boolean
  eCommunicationPref?: unknown
  eCommunicationSettings?: ECommunicationSettings
  confirmedOptOutMsgOn?: string
  allowDeviceContacts?: boolean
}

/** What the organisation allows its members. Consumers have none of this. */
export interface EntTools
  extends SharingFlags, ComplianceFlags, DelegationFlags, ComposeFlags, FeedFlags, ReportFlags, OtherFlags {
  cid: string
  client: string
  brandName?: string
  appName?: string
}
