/*
 * Turns the user's social network settings into account options for a stream, with profiles and
 * pages in a fixed order and the extra networks last. A profile that fails its check stays in the
 * list as `expired`, while a network's pages are left out altogether if companiesValid refuses it.
 */
import { accountOf, isWebShare, targetKey, type AccountOption } from '@/articles/targets'
import type { NetworkKey } from '@/session/types/NetworkAccount'
import type { Stream } from '@/session/types/Stream'
import { companiesValid, user, validSocialNetwork } from '@/session/UserData'

const option = (target: string, isConnected = true): AccountOption => ({
  target,
  account: accountOf(target) ?? {},
  trouble: isConnected ? undefined : 'expired',
})

/** The accounts to which a stream can post automatically. */
export function autoPostTargets(stream: Stream): AccountOption[] {
  // `extraNetworks` is split off because its entries are read by their `network` field, not by
  // their key. Missing settings simply give no accounts.
  const { extraNetworks = {}, ...networks } = user.settings.socialNetworks ?? {}
  const profile = (network: NetworkKey) => option(network, validSocialNetwork(network))
  const pages = (network: NetworkKey) =>
    companiesValid(network)
      ? Object.entries(networks[network]?.accounts ?? {})
          .filter(([, { visible }]) => network !== 'LinkedIn' || visible)
          .map(([id, { valid }]) => option(targetKey(network, id), network !== 'Twitter' || !!valid))
      : []
  return [
    ...(networks.LinkedIn?.share ? [profile('LinkedIn')] : []),
    ...pages('LinkedIn'),
    ...(networks.Twitter?.share ? [profile('Twitter')] : []),
    ...pages('Twitter'),
    // Facebook takes posts only on pages.
    ...(networks.Facebook?.companyShare && !networks.Facebook.valid ? [profile('Facebook')] : []),
    ...pages('Facebook'),
    ...pages('IG'),
    ...(isWebShare(stream) ? Object.values(extraNetworks).map(({ network }) => option(network)) : []),
  ]
}
