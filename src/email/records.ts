/** Somebody whom the person may write to. */
export interface EmailContact {
  id: number
  uuid: string
  /** How they are addressed: "Dr.", "Ms". */
  title: string
  firstname: string
  lastname: string
  email: string
  /** 1: active. */
  status: number
}

export interface MailingList {
  id: number
  /** What it is called in addresses. */
  alias: string
  name: string
  description: string
  /** Switched on. */
  isPublished: boolean
  memberCount: number
}

export type Frequency = 'onetime' | 'varies' | 'weekly' | 'biweekly' | 'monthly' | 'quarterly' | 'annually'

/** Whether the person may put words of their own into an e-mail. */
export type EditableType = 'customizable' | 'fixed'

/** An e-mail of the organisation's library, with what the person has planned for it. */
export interface EmailMessage {
  ecommid: string
  /** The series that it belongs to. */
  subscribableid: string
  /** The person's subscription to the series, or empty. */
  subscriptionid: string
  /** When the person will send it by itself, or empty. */
  scheduleid: string
  title: string
  subject: string
  description: string
  image: string
  frequency: Frequency
  /** The subscription or the schedule is switched on. */
  active: boolean
  /** From when until when it may be sent. */
  activeDate: string
  inActiveDate: string
  scheduledDelivery: string
  editableTemplateType: EditableType
  categoryid?: string[]
  bookmarked?: boolean
  sizeOfContacts: number
  sizeOfSegments: number
}

/** What has become of the organisation's review of a customised e-mail; empty while it needs none. */
export type ReviewStatus =
  '' | 'initialized' | 'approved' | 'reviewed' | 'denied' | 'revisionPending' | 'reviewPending' | 'failed'

/** An e-mail that waits for its time. */
export interface QueuedMessage extends EmailMessage {
  reviewStatus: ReviewStatus
  /** It doesn't go out before the person has done something. */
  holdForUserInput: boolean
  complianceResult?: { disposition: 'APPROVED' | 'UNAPPROVED' | 'REJECTED' | 'REVISION REQUIRED' | '' }
  /** The person has taken it off their list. */
  doNotDisplay: boolean
  customizationid: string
}

/** One e-mail, as it is asked for by itself. */
export interface SingleMessage {
  Title: string
  Subject: string
  Description: string
  Image: string
  activeDate: string
  inActiveDate: string
  /** After this it may no longer be sent. */
  complianceExpiryDate?: string
  status: string
  editableTemplateType: EditableType
  /** The places that take words of the person's own: "[editSalutation]". */
  advisorEditingTags: string[]
  /** What one can choose from for some of them: `editSalutationSelection`. */
  advisorEditingFields: Record<string, string[]>
}

/** Words of the person's own, by the place they go to. */
export type Slots = { key: string; value?: string }[]

export interface Customization {
  customizationid: string
  reviewStatus: ReviewStatus
  subject: string
  collection: Slots
}

export interface Schedule {
  active: boolean
  /** The review has sent it back. */
  isEdit: boolean
  contacts: number[]
  segments: number[]
  deliverOn: string
}

export interface ScheduledMessage {
  schedule: Schedule
  holdForUserInput: boolean
  message: SingleMessage
  customization?: Customization
}

export interface Subscription {
  subscribable: { title: string; description: string; thumbnail: string; status: string }
  /** What is planned in the series. */
  message: unknown[]
  /** The person's own, if there is one. */
  subscription?: { active: boolean; contacts: number[]; segments: number[] }
}

export interface SentMessage {
  id: string
  name: string
  latestSent: string
  isOneTime: boolean
  editableTemplateType: EditableType
  hideDetails: boolean
  /** 0: the service couldn't send it; `description` then says why. */
  createdBy: number
  description: string
}

export type FailureReason = 'cspDenied' | 'maxAttempt' | 'complianceExpiration'

export interface SentTotals {
  totalEmail: number
  openCount: number
  openRate: number
  bounceCount: number
}

/** A recipient of a sent e-mail and what they did with it. */
export interface Recipient extends EmailContact {
  openCount: number
  clickCount: number
  /** Above 0: they want no more. */
  unsubscribed: number
  /** Above 0: it didn't reach them. */
  retryCount: number
}

export interface SentStatistics {
  stats: {
    openRate: number
    openCount: number
    sentCount: number
    clickCount: number
    bounceCount: number
    unsubscribedCount: number
  }[]
  result: Recipient[]
  scheduleid: string
  ecommid: string
  editableTemplateType: EditableType
}

/** The latest import or synchronisation of contacts, which goes on in the background. */
export interface ContactJobStatus {
  /** The status could be read; the rest counts only then. */
  success: boolean
  pending: boolean
  /** The person has seen how it ended. */
  notified: boolean
  /** It has done its work. */
  processed: boolean
  status?: {
    lastUpdated: string
    processedList: unknown[]
    successList: unknown[]
    existingList: unknown[]
    failList: { lineIndex: number; feedback: string }[]
  }
}

export type ProfileNetwork = 'linkedin' | 'twitter' | 'facebook' | 'instagram'
type Numbered = 1 | 2 | 3 | 4

/** Who the e-mails come from; their signature is made of it. */
export type SenderDetails = Partial<
  Record<
    | 'firstName'
    | 'lastName'
    | 'preferredName'
    | 'jobTitle'
    | 'corpTitle'
    | 'addressLine1'
    | 'addressLine2'
    | 'addressLine3'
    | 'city'
    | 'state'
    | 'zipCode'
    | 'email'
    | 'web'
    | 'headshot'
    | 'signature'
    | 'logo'
    | 'teamName'
    | 'teamEmail'
    | 'teamWeb'
    | 'teamPhoto'
    | `phone${'Label' | 'Number' | 'Extension'}${Numbered}`
    | `${ProfileNetwork}${'Link' | 'Handle'}`,
    string
  > &
    Record<
      | 'addressShow'
      | 'webShow'
      | 'headshotShow'
      | 'signatureShow'
      | 'syncCRMContacts'
      | 'teamShow'
      | 'useTeamSignature'
      | 'teamWebShow'
      | 'teamPhotoShow'
      | 'showHints'
      | `${ProfileNetwork}Show`,
      boolean
    >
> & {
  /** May hold markup. */
  designations?: string[]
}

export interface SenderProfile {
  /** Absent until it has been fetched from the organisation for the first time. */
  profile?: SenderDetails
  default?: {
    myProfileSync?: boolean
    myProfileDeepLink?: string
    openMyProfileLabel?: string
    editProfileDesc1?: string
    editProfileDesc2?: string
    /** The portrait comes from the organisation. */
    myProfileGetHeadshot?: boolean
    logo?: string
    /** One text, or one for each language. */
    contactImportMessaging?: string | { lang: string; value: string }[]
  }
  socialProfile?: { network: ProfileNetwork; id: string; link: string; handle: string; default: boolean }[]
}
