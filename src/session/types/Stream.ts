export interface SharingChannels {
  social: boolean
  email: boolean
  sms: boolean
}

export interface SubscriptionPeriod {
  subID: string
  startDate: string
  endDate: string
  isSubscribed: boolean
}

/** "PROF" and "PERS" follow the user's interests. The organisation fills the others. */
export type StreamType = 'PROF' | 'PERS' | 'CORP' | 'curated' | (string & {})

export interface Stream {
  sid: string
  title: string
  type: StreamType
  lang: string
  language?: string
  /** The user follows the stream: its articles appear in All. */
  checked: boolean
  /** How many articles All takes from it in each round. */
  count: number
  searchType?: string
  isCurated?: boolean
  isApprovalRequired?: boolean
  isTrending?: boolean
  isFeed?: boolean
  mandatory?: boolean
  isMandatory?: boolean
  isPinned?: boolean
  bgColor?: string
  sectionCount?: number
  isAP?: boolean
  enrollAP?: boolean
  enrollAPDate?: string
  unrollAP?: boolean
  unrollAPDate?: string
  autoSubscribeToNewPeriods?: boolean
  autoSubscribeEnabledDate?: string
  subscriptionPeriods?: SubscriptionPeriod[]
  isSequential?: boolean
  sequentialCadence?: 1 | 7 | 14 | 30
  /** Where automatic posts go, by network key and suffix. */
  networks?: Record<string, boolean>
  defaultSharingPermissions?: SharingChannels
  filters?: { domains?: { domain: string; included: boolean }[] }
  webshare?: boolean | null
  edit?: boolean
  isCompliant?: boolean
  terms?: string[]
  country?: string
  code?: string
}
