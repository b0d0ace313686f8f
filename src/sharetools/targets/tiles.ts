/*
 * Builds the tiles for one share: profiles and pages of the networks first, web pages last. Each
 * tile pairs a target with its account, the text for a tap and, if it can't be used now, the
 * trouble. An expired or non-compliant target keeps its tile, and the text then offers to activate
 * it.
 */
import { isNetworkAllowed } from '@/articles/card/facts'
import { isWebShare, targetKey, type Network, type TargetAccount } from '@/articles/targets'
import type { CardItem } from '@/articles/types/CardItem'
import { langDoc } from '@/session/LangService'
import type { SocialNetworks, SubAccount } from '@/session/types/NetworkAccount'
import { companiesValid, compliantValid, webShareName } from '@/session/UserData'

/** A profile or page to which a share can go, perhaps only after its connection is renewed. */
export interface Tile {
  target: string
  network: string
  account: TargetAccount
  /** What a tap does: screen readers say it before the name. */
  does: string
  /** Why a share can't go there now. */
  trouble?: 'expired' | 'compliance'
}

export function tilesFor(share: CardItem, networks: SocialNetworks = {}): Tile[] {
  const { activateFB, activateLI, activateTW, shareFBPage, shareLI, shareLICompany, shareTW } =
    langDoc.interestsAnalyzeModal
  // The texts stand in a fixed order: for a profile, for a page, and for a target with trouble.
  // Facebook and IG have no first text, as `profile` is called for LinkedIn and Twitter alone.
  const verbs = {
    LinkedIn: [shareLI, shareLICompany, activateLI],
    Twitter: [shareTW, shareTW, activateTW],
    Facebook: ['', shareFBPage, activateFB],
    IG: ['', shareFBPage, activateFB],
  } as const

  function profile(network: 'LinkedIn' | 'Twitter'): Tile[] {
    const own = networks[network]
    if (!own?.share || (own.valid ?? null) === null) return []
    const trouble = !own.valid ? 'expired' : compliantValid(network, null, networks) ? undefined : 'compliance'
    const account = { name: own.handle, pic: own.pic }
    return [{ target: network, network, account, does: verbs[network][trouble ? 2 : 0], trouble }]
  }

  function pages(network: Network, shown: (page: SubAccount) => boolean = () => true): Tile[] {
    if (!companiesValid(network, networks)) return []
    return Object.entries(networks[network]?.accounts ?? {})
      .filter(([, page]) => shown(page))
      .map(([id, page]) => {
        const isExpired = page.valid === false
        const trouble = isExpired ? 'expired' : compliantValid(network, id, networks) ? undefined : 'compliance'
        const account = { id, name: page.handle, pic: page.pic }
        // An expired LinkedIn page takes index 2, `activateLI`; one without trouble takes index 1,
        // `shareLICompany`.
        return { target: targetKey(network, id), network, account, does: verbs[network][trouble ? 2 : 1], trouble }
      })
  }

  // The permissions of the share are applied once to the joined list. Web pages are added
  // afterwards, so this filter doesn't touch them.
  const ofNetworks = [
    ...profile('LinkedIn'),
    ...profile('Twitter'),
    ...pages('Twitter'),
    ...pages('IG'),
    ...pages('LinkedIn', ({ visible }) => !!visible),
    ...pages('Facebook'),
  ].filter(({ network }) => isNetworkAllowed(share, network as Network))

  const webPages = isWebShare(share) ? Object.values(networks.extraNetworks ?? {}) : []
  return [
    ...ofNetworks,
    ...webPages.map(page => ({
      target: page.network,
      network: page.network,
      account: { name: webShareName(page), pic: page.pic },
      does: langDoc.interestsModal.shareWSPage,
    })),
  ]
}
