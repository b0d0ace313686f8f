/*
 * Decides, target by target, whether a share goes out, and writes the outcome onto the share
 * itself. `publish` asks `whyRefused` about each chosen target, then either collects an error or
 * lets `recordPost` note a made-up post id. `pendingProfiles` changes nothing; it only lists the
 * profiles that the share still has to wait for.
 */
import { chosenTargets, isNetwork, splitTarget, type Network } from '@/articles/targetKeys'
import type { SendError, Share } from '@/articles/types/Share'
import { charactersLeft } from '@/shares/commentLength'
import { langLib } from '@/texts'
import { between, randomOf } from '../../pictures/random'
import type { Person } from '../../sample/person'
import { approvedProfiles } from '../people/account'

const sendError = (target: string, reason: Partial<SendError>): SendError => {
  const { network, id } = splitTarget(target)
  return { type: network, companyId: id ?? null, ...reason }
}

/** Shares wait for profiles that the compliance service hasn't approved yet. */
export const pendingProfiles = (account: Person, share: Share): SendError[] =>
  chosenTargets(share)
    .filter(target => {
      // Approval is looked up by page id, or by network for a target without one. Only an explicit
      // `false` holds the share back; a missing entry doesn't.
      const { network, id } = splitTarget(target)
      return approvedProfiles(account)[id ?? network] === false
    })
    .map(target => sendError(target, { tcStatus: 5 }))

/** Sends a share to its networks. The share keeps the ids of its posts, and the errors. */
export function publish(account: Person, share: Share) {
  const errorArr: SendError[] = []
  // Empties what an earlier attempt left, and gives `recordPost` the objects that it writes into.
  Object.assign(share, { mediaIds: {}, IGShortCodes: {}, socialNetworksShared: {} })
  for (const target of chosenTargets(share)) {
    const reason = whyRefused(account, share, target)
    if (reason) errorArr.push(sendError(target, reason))
    else recordPost(share, target)
  }
  // One accepted target is enough: if LinkedIn takes the share and Twitter refuses it, it counts
  // as posted and also carries the error.
  share.posted = Object.keys(share.socialNetworksShared!).length > 0
  if (errorArr.length) share.errorArr = errorArr
}

/** Why a network refuses a share. "test:linkedin-2" in the comment makes LinkedIn refuse it with status 2. */
function whyRefused({ settings }: Person, share: Share, target: string): Partial<SendError> | undefined {
  const { comment = '', Image, Images, video } = share
  const { network, id } = splitTarget(target)
  if (!isNetwork(network)) return undefined

  // The flag `i` lets "test:linkedin-2" match the key `LinkedIn`. Any other digit becomes the
  // status itself, so "test:twitter-5" gives 5.
  const [, wanted] = comment.match(new RegExp(`test:${network}-(\\d)`, 'i')) ?? []
  if (wanted === '2') return networkError(network, 'This post can’t be published at the moment.')
  if (wanted) return { tcStatus: Number(wanted) }

  const profile = settings.socialNetworks?.[network]
  const sender = id ? profile?.accounts?.[id] : profile
  // A page's own `valid` decides; without one, that of its profile counts. An account that isn't
  // there is refused in the same way.
  if (!sender || !(sender.valid ?? profile?.valid)) return { tcStatus: 1 }
  if (sender.compliantValid === false) return { tcStatus: 3 }

  const links = { sURLDomain: settings.sURLDomain, placeholder: langLib.EN.shareTools.commentURLPlaceholder }
  const left = charactersLeft(target, share, comment, links)
  if (left < 0) return networkError(network, `The text of this post is too long by ${-left}.`)
  if (network === 'IG' && !Image && !Images?.length && !video) return networkError(network, 'A post needs a picture.')
  return undefined
}

/** An error in the network's own words. Instagram sends them in another place. */
const networkError = (network: Network, message: string): Partial<SendError> => ({
  tcStatus: 2,
  message,
  ...(network === 'IG' && { error: { data: { error: { message } } } }),
})

function recordPost(share: Share, target: string) {
  const { network, id = '' } = splitTarget(target)
  const post = between(randomOf(share.sURL + target), 1e9, 9e9)
  // Set before the check below, so that targets which aren't networks count as sent too, though
  // without a post id.
  share.socialNetworksShared![target] = true
  if (!isNetwork(network)) return
  const ids = {
    LinkedIn: { updateKey: `urn:li:share:${post}` },
    Twitter: String(post),
    Facebook: `${id}_${post}`,
    IG: String(post),
  }
  share.mediaIds![target] = ids[network]
  if (network === 'IG') share.IGShortCodes![id] = post.toString(36)
}
