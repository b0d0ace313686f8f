import type { SocialNetworks } from './NetworkAccount'
import type { NotificationSwitches } from './UserSettings'

export type DelegationRight = 'profile' | 'content' | 'eCommunication'

/** What an owner lets a delegate do. `activated` 0: the delegate hasn't accepted yet. */
export type DelegationGrant = Partial<Record<'activated' | DelegationRight, 0 | 1>>

/** The relation between an account owner and a delegate, seen from either side. */
export interface DelegationLink {
  oid: string
  firstName: string
  lastName: string
  email?: string
  pic?: string
  deactivated?: boolean
  permissions?: DelegationGrant

  /** On the owner's side: what the client's administrator said, false until then. Absent where nobody asks them. */
  approved?: boolean

  /** On the delegate's side: an administrator gave access to this owner, for a time. */
  admin?: boolean
  /** The owner's delegates publish without their approval. */
  allowSuperPublisher?: boolean
  notifications?: Partial<NotificationSwitches>
  socialNetworks?: SocialNetworks
}

/** Which rights an owner of this client may give away. */
export interface ClientDelegationPermissions {
  allowProfile?: boolean
  allowContent?: boolean
  allowECommunication?: boolean
  restrictToSuperPublisher?: boolean
}
