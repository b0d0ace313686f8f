import type { SocialNetworks } from './NetworkAccount'
import type { NotificationSwitches } from './UserSettings'

export type DelegationRight = 'profile' | 'content' | 'eCommunication'

/** The rights that an owner gives a delegate. `activated` 0: the delegate hasn't accepted yet. */
export type DelegationGrant = Partial<Record<'activated' | DelegationRight, 0 | 1>>

/** An owner in the record of a delegate, or a delegate in the record of an owner. */
export interface DelegationLink {
  oid: string
  firstName: string
  lastName: string
  email?: string
  pic?: string
  deactivated?: boolean
  permissions?: DelegationGrant

  /** For a delegate: false until the organisation's administrator agrees. Absent where no agreement is needed. */
  approved?: boolean

  /** For an owner: an administrator has given temporary access to this account. */
  admin?: boolean
  /** The owner's delegates publish without their approval. */
  allowSuperPublisher?: boolean
  notifications?: Partial<NotificationSwitches>
  socialNetworks?: SocialNetworks
}

/** The rights that owners in this organisation may give to delegates. */
export interface ClientDelegationPermissions {
  allowProfile?: boolean
  allowContent?: boolean
  allowECommunication?: boolean
  restrictToSuperPublisher?: boolean
}
