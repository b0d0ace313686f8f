import { chosenTargets, isNetwork, shortNetworkNames, splitTarget } from '@/articles/targets'
import type { Article } from '@/articles/types/Article'
import type { Share } from '@/articles/types/Share'
import { langDoc } from '@/session/LangService'
import { user } from '@/session/UserData'
import { charactersLeft } from '@/shares/commentLength'

type NetworkComments = NonNullable<Article['networkSuggestedComments']>

/** The networks for which a share can have its own comment. "WebShare" stands for all web-share pages. */
export type CommentNetwork = keyof NetworkComments
export const commentNetworks: CommentNetwork[] = ['LinkedIn', 'Twitter', 'Facebook', 'IG', 'WebShare']

export function commentNetworkOf(target: string): CommentNetwork {
  const { network } = splitTarget(target)
  return isNetwork(network) ? network : 'WebShare'
}

export const shortNameOf = (network: CommentNetwork) =>
  network === 'WebShare' ? langDoc.sharedTerms.webSharePage : shortNetworkNames[network]

/** The article came with comments for single networks. */
export const hasNetworkComments = ({ networkSuggestedComments = {} }: Article) =>
  Object.values(networkSuggestedComments).some(Boolean)

/** A comment for each network, if the article came with such comments. Missing ones begin with the common comment. */
export function networkComments(article: Article): NetworkComments | undefined {
  if (!user.settings.entTools?.allowNetworkSuggestedComments || !hasNetworkComments(article)) return undefined
  const { comment = '', networkSuggestedComments: given } = article
  return Object.fromEntries(commentNetworks.map(network => [network, given![network] || comment]))
}

/** The networks of the chosen profiles and pages. */
export function networksOf(share: Share): CommentNetwork[] {
  const networks = new Set(chosenTargets(share).map(commentNetworkOf))
  return commentNetworks.filter(network => networks.has(network))
}

/** Below zero, the comment is too long for the network of this target. */
export function charactersLeftOn(target: string, share: Share): number {
  const comment = share.networkSuggestedComments?.[commentNetworkOf(target)] ?? share.comment ?? ''
  const links = { sURLDomain: user.settings.sURLDomain, placeholder: langDoc.shareTools.commentURLPlaceholder }
  return charactersLeft(target, share, comment, links)
}

/** These networks don't get a share while its comment is too long. */
export const isStrict = (target: string) => /^(LinkedIn|Twitter|Facebook)/.test(target)

export const isTooLong = (target: string, share: Share) => isStrict(target) && charactersLeftOn(target, share) < 0
