export type NetworkKey = 'LinkedIn' | 'Twitter' | 'Facebook' | 'IG' | 'Brevano'

/** Networks with which users can sign in. */
export const loginNetworks = ['LinkedIn', 'Twitter', 'Facebook'] as const
export type LoginNetwork = (typeof loginNetworks)[number]

/** true: connected, false: expired, null: never connected. */
export type Connection = boolean | null

interface ShareDefaults {
  /** Selected by default in new shares of a personal stream. */
  persDefault?: boolean
  /** Selected by default in new shares of every other stream. */
  profDefault?: boolean
}

/** A company page, a further X account or an Instagram business account. */
export interface SubAccount extends ShareDefaults {
  id: string
  handle: string
  pic?: string
  visible?: boolean
  valid?: Connection
  compliantValid?: Connection
  personalPage?: boolean
}

export interface NetworkAccount extends ShareDefaults {
  valid?: Connection
  /** May be used to sign in. */
  login?: boolean
  /** May publish to the profile itself. */
  share?: boolean
  /** May publish to the pages below the profile. */
  companyShare?: boolean
  accountsLoaded?: boolean
  compliantValid?: Connection
  handle?: string
  pic?: string
  id?: string
  vanityName?: string
  facebookId?: string
  /** The one-time warning about publishing to Facebook has been shown. */
  pubWarn?: boolean
  accounts?: Record<string, SubAccount>
}

/** A personal page of the organisation's own site that shares can go to. */
export interface WebShareEntry extends ShareDefaults {
  network: string
  label: string
  pic: string
  valid: boolean
}

export type SocialNetworks = { [key in NetworkKey]?: NetworkAccount } & {
  extraNetworks?: Record<string, WebShareEntry>
}
