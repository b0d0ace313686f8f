import { accountsFor } from '@/articles/accounts'
import type { Share, Targets } from '@/articles/types/Share'
import type { SocialNetworks } from '@/session/types/NetworkAccount'

/**
 * The targets that the user has chosen for this kind of stream. `unverified`: there are none, and an account still has
 * to pass the compliance check.
 */
export function defaultTargets(share: Share, networks?: SocialNetworks): { targets: Targets; unverified: boolean } {
  const offered = share.sharingPermissions?.social === false ? [] : accountsFor(share, networks)
  const chosen = offered.filter(({ isDefault, trouble }) => isDefault && !trouble)
  return {
    targets: Object.fromEntries(chosen.map(({ target }) => [target, true])),
    unverified: !chosen.length && offered.some(({ trouble }) => trouble === 'compliance'),
  }
}

/** Where a share goes unless the user chooses otherwise. `networks` may be those of an account owner. */
export const initSocialNetworks = (share: Share, networks?: SocialNetworks): Targets =>
  defaultTargets(share, networks).targets
