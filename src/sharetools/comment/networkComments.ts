import { isNetwork, networkNames, splitTarget } from '@/articles/targets'
import type { Article } from '@/articles/types/Article'
import type { Share } from '@/articles/types/Share'
import { langDoc } from '@/session/LangService'
import { user } from '@/session/UserData'

type NetworkComments = NonNullable<Article['networkSuggestedComments']>

/** The networks for which a share may have a comment of its own. */
export type CommentNetwork = keyof NetworkComments
export const commentNetworks: CommentNetwork[] = ['LinkedIn', 'Twitter', 'Facebook', 'IG', 'WebShare']

/** What a network is called where there is little room. */
export function nameOf(network: CommentNetwork): string {
  if (network === 'WebShare') return langDoc.sharedTerms.webSharePage
  return network === 'Twitter' ? 'X' : networkNames[network]
}

/** The article came with a comment for this or that network. */
export const hasNetworkComments = ({ networkSuggestedComments = {} }: Article) =>
  Object.values(networkSuggestedComments).some(Boolean)

/** The comments of a share where each network has its own; those that the article lacks begin with the common one. */
export function networkComments(article: Article): NetworkComments | undefined {
  if (!user.settings.entTools?.allowNetworkSuggestedComments || !hasNetworkComments(article)) return undefined
  const { comment = '', networkSuggestedComments: given } = article
  return Object.fromEntries(commentNetworks.map(network => [network, given![network] || comment]))
}

/** The networks that a share goes to, whatever the profile or page. */
export function networksOf({ socialNetworks = {} }: Share): CommentNetwork[] {
  const chosen = Object.keys(socialNetworks).filter(target => socialNetworks[target])
  const networks = new Set(chosen.map(target => splitTarget(target).network))
  return commentNetworks.filter(
    network => networks.has(network) || (network === 'WebShare' && ![...networks].every(isNetwork)),
  )
}
