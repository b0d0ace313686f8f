/** New, kept ("A"), completed or passed ("D"). */
export type LeadStatus = 'N' | 'A' | 'C' | 'D'

/** A transaction, a new job, one person's activity, an introduction, or a conversation that is going on. */
export type LeadKind = 'HNW' | 'EJC' | 'EF' | 'EI' | 'LIFE'

/** News about people and companies near the places that the user chose. */
export interface Lead {
  id: string
  /** The key of its row or card. */
  uid: string
  type: string
  disType: LeadKind
  typeTitle: string
  titleColor?: string
  title?: string
  /** The news, with line breaks. */
  detail?: string
  url?: string
  /** Set when the news is about one person; otherwise `people` has the names. */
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
  /** What the user did about its people and companies, by `escapeKey` of their names. */
  targets?: Record<string, LeadTarget>
}

export interface LeadTarget {
  /** "TC" once the user engaged them. */
  complete?: 'TC'
  /** Where the person works, when the user corrected it. */
  company?: string
  /** They are in the organisation's CRM. */
  synced?: boolean
}

/** A person who took up an offer that the user shared. */
export interface OfferLead {
  name: string
  email?: string
  title?: string
  company?: string
  jobFunction?: string
  country?: string
  campaignName?: string
  date: string
  /** The other fields of the offer's form. */
  dynamicFields?: { key: string; value: string }[]
}

/** A like or a comment on a post of the user's. */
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
