import type { ContactDetails } from './contactFields'

export interface EmailContact extends ContactDetails {
  id: number
  uuid: string
  /** 1: active. Others get no e-mails. */
  status: number
}

export interface MailingList {
  id: number
  /** Its name in addresses. */
  alias: string
  name: string
  description: string
  /** Active: an inactive list gets no e-mails. */
  isPublished: boolean
  memberCount: number
}

export type Frequency = 'onetime' | 'varies' | 'weekly' | 'biweekly' | 'monthly' | 'quarterly' | 'annually'

/** Whether the user may change the words of an e-mail. */
export type EditableType = 'customizable' | 'fixed'

/** An e-mail of the organisation's library, with the user's plans for it. */
export interface EmailMessage {
  ecommid: string
  /** The id of its series. */
  subscribableid: string
  /** The user's subscription to the series, or empty. */
  subscriptionid: string
  /** The user's schedule for this e-mail alone, or empty. */
  scheduleid: string
  title: string
  subject: string
  description: string
  image: string
  frequency: Frequency
  /** The subscription or the schedule isn't paused. */
  active: boolean
  /** It may be sent from `activeDate` until `inActiveDate`. */
  activeDate: string
  inActiveDate: string
  scheduledDelivery: string
  editableTemplateType: EditableType
  categoryid?: string[]
  bookmarked?: boolean
  sizeOfContacts: number
  sizeOfSegments: number
}

/** The organisation's review of a customised e-mail; empty when it needs none. */
export type ReviewStatus =
  '' | 'initialized' | 'approved' | 'reviewed' | 'denied' | 'revisionPending' | 'reviewPending' | 'failed'

/** A scheduled e-mail. */
export interface QueuedMessage extends EmailMessage {
  reviewStatus: ReviewStatus
  /** It isn't sent before the user chooses a new time. */
  holdForUserInput: boolean
  complianceResult?: { disposition: 'APPROVED' | 'UNAPPROVED' | 'REJECTED' | 'REVISION REQUIRED' | '' }
  /** The user has removed it from the list. */
  doNotDisplay: boolean
  customizationid: string
}

/** An e-mail of the library when it is loaded alone. */
export interface SingleMessage {
  Title: string
  Subject: string
  Description: string
  Image: string
  activeDate: string
  inActiveDate: string
  /** The compliance approval ends then: it can't be sent any more. */
  complianceExpiryDate?: string
  status: string
  editableTemplateType: EditableType
  /** The parts that the user may write: "[editSalutation]". */
  advisorEditingTags: string[]
  /** The sentences to choose from, by the field that takes one: `editSalutationSelection`. */
  advisorEditingFields: Record<string, string[]>
}

/** The user's words, by the part of the e-mail that they fill. */
export type Slots = { key: string; value?: string }[]

export interface Customization {
  customizationid: string
  reviewStatus: ReviewStatus
  subject: string
  collection: Slots
}

export interface Schedule {
  active: boolean
  /** The review has asked for corrections. */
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
  /** The next e-mails of the series. */
  message: unknown[]
  /** The user's subscription. */
  subscription?: { active: boolean; contacts: number[]; segments: number[] }
}

export interface SentMessage {
  id: string
  name: string
  latestSent: string
  isOneTime: boolean
  editableTemplateType: EditableType
  hideDetails: boolean
  /** 0: it couldn't be sent, and `description` holds the `FailureReason`. */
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

export interface Recipient extends EmailContact {
  openCount: number
  clickCount: number
  /** Above 0: they have opted out. */
  unsubscribed: number
  /** Above 0: the e-mail bounced. */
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

/** The latest import or synchronisation of contacts, which the server does in the background. */
export interface ContactJobStatus {
  /** When false, the server couldn't read the status, and the rest means nothing. */
  success: boolean
  pending: boolean
  /** The user has seen the result. */
  notified: boolean
  /** It has ended well. */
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

/** The sender of the user's e-mails, as their signature shows them. */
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
  /** With markup. */
  designations?: string[]
}

export interface SenderProfile {
  /** Missing until `syncProfile` has brought it from the organisation. */
  profile?: SenderDetails
  default?: {
    myProfileSync?: boolean
    myProfileDeepLink?: string
    openMyProfileLabel?: string
    editProfileDesc1?: string
    editProfileDesc2?: string
    /** The organisation has a portrait of the user. */
    myProfileGetHeadshot?: boolean
    logo?: string
    contactImportMessaging?: string | { lang: string; value: string }[]
  }
  socialProfile?: { network: ProfileNetwork; id: string; link: string; handle: string; default: boolean }[]
}
