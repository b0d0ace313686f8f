/*
 * Builds the list of options for one share out of the user's connected networks: profiles first,
 * then pages network by network, then web pages if the share is a web share. A target whose
 * network the share doesn't allow is left out, while one that can't be used at present stays in
 * the list and says why in `trouble`.
 */
import { isNetworkAllowed } from '@/articles/card/facts'
import { isWebShare, targetKey, type AccountOption, type Network } from '@/articles/targets'
import type { CardItem } from '@/articles/types/CardItem'
import type { SocialNetworks, SubAccount } from '@/session/types/NetworkAccount'
import { companiesValid, compliantValid, webShareName } from '@/session/UserData'

/** The profiles and pages to which a share can go. */
export function accountsFor(share: CardItem, networks: SocialNetworks = {}): AccountOption[] {
  const isAllowed = (network: Network) => isNetworkAllowed(share, network)

  function profile(network: 'LinkedIn' | 'Twitter'): AccountOption[] {
    const own = networks[network]
    // `valid` has three states here: null or undefined lists nothing, false lists the profile as
    // expired, and true goes on to the compliance check.
    if (!own?.share || (own.valid ?? null) === null || !isAllowed(network)) return []
    const trouble = !own.valid ? 'expired' : compliantValid(network, null, networks) ? undefined : 'compliance'
    return [{ target: network, account: { name: own.handle, pic: own.pic }, trouble }]
  }

  function pages(network: Network, shown: (page: SubAccount) => boolean = () => true): AccountOption[] {
    if (!companiesValid(network, networks) || !isAllowed(network)) return []
    return Object.entries(networks[network]?.accounts ?? {})
      .filter(([, page]) => shown(page))
      .map(([id, page]) => {
        // A page without `valid` doesn't count as expired, unlike a profile, which is dropped
        // without it.
        const isExpired = page.valid === false
        const trouble = isExpired ? 'expired' : compliantValid(network, id, networks) ? undefined : 'compliance'
        return { target: targetKey(network, id), account: { id, name: page.handle, pic: page.pic }, trouble }
      })
  }

  const webPages = isWebShare(share) ? Object.values(networks.extraNetworks ?? {}) : []
  return [
    ...profile('LinkedIn'),
    ...profile('Twitter'),
    ...pages('Twitter'),
    ...pages('IG'),
    ...pages('LinkedIn', ({ visible }) => !!visible),
    ...pages('Facebook'),
    ...webPages.map(page => ({ target: page.network, account: { name: webShareName(page), pic: page.pic } })),
  ]
}
