export type DelegationRight = 'profile' | 'content' | 'eCommunication'

/** The relation between an account owner and a delegate, seen from either side. */
export interface DelegationLink {
  oid: string
  firstName: string
  lastName: string
  email?: string
  deactivated?: boolean
  allowSuperPublisher?: boolean
  notifications?: unknown
  /** `activated` 0: the relation still waits for its activation. */
  permissions?: { activated?: 0 | 1 } & Partial<Record<DelegationRight, boolean>>
}

/** Which rights an owner of this client may give away. */
export interface ClientDelegationPermissions {
  allowProfile?: boolean
  allowContent?: boolean
  allowECommunication?: boolean
  restrictToSuperPublisher?: boolean
}
