/** Whether a lead is new, kept or completed; "D" takes it off the list. */
export type LeadStatus = 'N' | 'A' | 'C' | 'D'

/**
 * What a lead tells about: a transaction, a new job, what one person does, an introduction, or a conversation that goes on.
 */
export type LeadKind = 'HNW' | 'EJC' | 'EF' | 'EI' | 'LIFE'

/** News about people and companies near the places that the person has chosen. */
export interface Lead {
  id: string
  /** Its own in every list. */
  uid: string
  type: string
  disType: LeadKind
  typeTitle: string
  titleColor?: string
  title?: string
  /** The news, with line breaks. */
  detail?: string
  url?: string
  /** Whom it is about, when that is one person; otherwise `people` are named. */
  name?: string | null
  headline?: string
  people?: string[]
  companies?: string[]
  places?: string[]
  city?: string
  state?: string
  country?: string
  image?: string
  pic?: string
  transAmt?: string
  status: LeadStatus
  isNew?: boolean
  /** What has been done about its people and companies, by the key of their names. */
  targets?: Record<string, LeadTarget>
}

export interface LeadTarget {
  /** Has been engaged. */
  complete?: 'TC'
  /** Where the person works, as the user knows it. */
  company?: string
  /** The CRM knows them. */
  synced?: boolean
}

/** Somebody who has taken up an offer of the user's. */
export interface OfferLead {
  name: string
  email?: string
  title?: string
  company?: string
  jobFunction?: string
  country?: string
  campaignName?: string
  date: string
  /** What else the form of the offer asked for. */
  dynamicFields?: { key: string; value: string }[]
}

/** Somebody has liked a post of the user's, or commented on it. */
export interface SocialInteraction {
  engagerId: string
  'Engager name': string
  'Engager headline'?: string
  'Engager profile URL'?: string
  engagerProfilePicture?: string
  'Date/time engaged': string
  Type: 'LIKE' | 'COMMENT'
  Comment?: string
  Content?: string
  'Content URL'?: string
  'Content Image'?: string
}
