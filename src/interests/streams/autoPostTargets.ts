import { accountOf, isWebShare, splitTarget, targetKey, type TargetAccount } from '@/articles/targets'
import type { NetworkKey } from '@/session/types/NetworkAccount'
import type { Stream } from '@/session/types/Stream'
import { companiesValid, user, validSocialNetwork } from '@/session/UserData'

/** An account to which a stream can post automatically. */
export interface AutoPostTarget extends TargetAccount {
  key: string
  network: string
  /** If not, the user has to connect it first. */
  connected: boolean
}

export function autoPostTargets(stream: Stream): AutoPostTarget[] {
  const { extraNetworks = {}, ...networks } = user.settings.socialNetworks ?? {}
  const profile = (network: NetworkKey) => ({ key: network, connected: validSocialNetwork(network) })
  const pages = (network: NetworkKey) =>
    companiesValid(network)
      ? Object.entries(networks[network]?.accounts ?? {})
          .filter(([, { visible }]) => network !== 'LinkedIn' || visible)
          .map(([id, { valid }]) => ({ key: targetKey(network, id), connected: network !== 'Twitter' || !!valid }))
      : []
  const targets = [
    ...(networks.LinkedIn?.share ? [profile('LinkedIn')] : []),
    ...pages('LinkedIn'),
    ...(networks.Twitter?.share ? [profile('Twitter')] : []),
    ...pages('Twitter'),
    // Facebook takes posts only on pages.
    ...(networks.Facebook?.companyShare && !networks.Facebook.valid ? [profile('Facebook')] : []),
    ...pages('Facebook'),
    ...pages('IG'),
    ...(isWebShare(stream)
      ? Object.values(extraNetworks).map(({ network }) => ({ key: network, connected: true }))
      : []),
  ]
  return targets.map(target => ({ ...accountOf(target.key), ...target, network: splitTarget(target.key).network }))
}
