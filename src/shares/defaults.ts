import { isWebShare, targetKey } from '@/articles/targets'
import type { Share, Targets } from '@/articles/types/Share'
import type { NetworkKey, SocialNetworks } from '@/session/types/NetworkAccount'
import { user } from '@/session/UserData'

const permissionNames = { LinkedIn: 'linkedin', Facebook: 'facebook', Twitter: 'twitter', IG: 'instagram' } as const

/** Some users may share an article only to the networks that it allows. */
function isRestricted({ sharingPermissions }: Share, network: string): boolean {
  const name = permissionNames[network as keyof typeof permissionNames]
  return user.isNetworkRestricted && sharingPermissions?.socialNetworkPermissions?.[name] === false
}

/**
 * The targets that the user has chosen for this kind of stream. `unverified`: there are none, and an account still has
 * to pass the compliance check.
 */
export function defaultTargets(share: Share, networks: SocialNetworks = {}): { targets: Targets; unverified: boolean } {
  const isDefault = share.streamType?.includes('PERS') ? 'persDefault' : 'profDefault'
  const { extraNetworks = {}, ...profiles } = networks
  const targets: Targets = {}
  let unverified = false

  if (isWebShare(share))
    for (const page of Object.values(extraNetworks)) if (page[isDefault]) targets[page.network] = true

  for (const [network, profile] of Object.entries(profiles) as [NetworkKey, SocialNetworks[NetworkKey]][]) {
    if (!profile || !(profile.valid || (network === 'Twitter' && profile.accounts))) continue
    const restricted = isRestricted(share, network)
    if (network !== 'Facebook' && profile.valid) {
      if (profile[isDefault] && profile.share && !restricted) targets[network] = true
      else if (profile.compliantValid === false) unverified = true
    }
    if (!profile.companyShare && user.settings.entTools) continue
    for (const [id, account] of Object.entries(profile.accounts ?? {})) {
      if (account.valid !== false && account[isDefault] && !restricted) targets[targetKey(network, id)] = true
      else if (account.compliantValid === false) unverified = true
    }
  }
  return { targets, unverified: unverified && !Object.keys(targets).length }
}

/** Where a share goes unless the user chooses otherwise. `networks` may be those of an account owner. */
export const initSocialNetworks = (share: Share, networks = user.settings.socialNetworks): Targets =>
  defaultTargets(share, networks).targets
