import twitter from 'twitter-text'
import { isNetwork, splitTarget } from '@/articles/targetKeys'
import type { Share } from '@/articles/types/Share'
import { LINK_TOKEN } from './linkToken'

/** In weighted characters; the others in UTF-16 units. */
const LONGEST_ON_X = 280
const LONGEST_ON_WEB_PAGE = 2000
const LONGEST_ELSEWHERE = 3000

/** X counts 23 characters for each link; a space comes before it. */
const X_LINK_LENGTH = 24

const SHORT_LINK_ID_LENGTH = 7

export interface ShortLinks {
  sURLDomain?: string
  /** The sample link that users see in place of the token: the text `shareTools.commentURLPlaceholder`. */
  placeholder: string
}

/** Below zero, the comment is too long for the network of this target. */
export function charactersLeft(target: string, share: Share, comment: string, links: ShortLinks): number {
  const own = share.sURL ? (links.sURLDomain ?? '') + share.sURL : LINK_TOKEN
  const text = comment.replaceAll(LINK_TOKEN, () => links.placeholder).replaceAll(own, () => links.placeholder)
  const { network } = splitTarget(target)
  if (network === 'Twitter') return LONGEST_ON_X - lengthOnX(share, text, links)
  const added = network === 'LinkedIn' ? lengthAddedByLinkedIn(share, text, links) : 0
  return (isNetwork(network) ? LONGEST_ELSEWHERE : LONGEST_ON_WEB_PAGE) - text.length - added
}

const address = /(?:\d{1,3}\.){3}\d{1,3}|[a-z\d()?:/.@%_+~#=]{2,256}\.[a-z]{2,6}\b/i

/** LinkedIn adds a space after an address at the end, and the link where media take the place of the article. */
function lengthAddedByLinkedIn(share: Share, text: string, { sURLDomain = '' }: ShortLinks) {
  const { socialNetworks = {}, Link, addedImage, addedComposeMedia, video } = share
  const toLinkedIn = Object.keys(socialNetworks).some(target => target.includes('LinkedIn'))
  const space = toLinkedIn && address.test(text.split(/\s+/).at(-1)!) ? 1 : 0
  const showsMedia = addedImage || addedComposeMedia || video
  return space + (Link && showsMedia ? sURLDomain.length + SHORT_LINK_ID_LENGTH : 0)
}

/** X adds the article's link unless the comment holds it already. */
function lengthOnX({ Link, origLink, sURL }: Share, text: string, { placeholder }: ShortLinks) {
  const holdsLink = [Link, origLink, sURL, placeholder].some(link => link && text.includes(link))
  const startsWithName = text.startsWith('@') ? 1 : 0
  return twitter.parseTweet(text).weightedLength + (Link && !holdsLink ? X_LINK_LENGTH : 0) + startsWithName
}
