import twitter from 'twitter-text'
import { splitTarget } from '@/articles/targetKeys'
import type { Share } from '@/articles/types/Share'

// X counts by weights of its own, the others in UTF-16 units.
export const TWMAXLEN = 280
export const LIMAXLEN = 3000
export const FBMAXLEN = 3000
export const IGMAXLEN = 3000
export const WEBMAXLEN = 2000

/** On X each link has 23 characters; here with the space before it. */
const X_LINK = 24

/** What follows the domain of a short link. */
const SHORT_LINK_ID = 7

/** Where a comment will hold the link that came with it, as the server keeps it. */
export const LINK_TOKEN = '[commentURL]'

/** How the service's own short links look. */
export interface ShortLinks {
  sURLDomain?: string
  /** A sample, which people see in the place of the token: the text `shareTools.commentURLPlaceholder`. */
  placeholder: string
}

/** How much room a comment on a share leaves on the network of a target. */
export function roomFor(target: string, share: Share, comment: string, links: ShortLinks): number {
  const own = share.sURL ? (links.sURLDomain ?? '') + share.sURL : LINK_TOKEN
  const text = comment.replaceAll(LINK_TOKEN, () => links.placeholder).replaceAll(own, () => links.placeholder)
  switch (splitTarget(target).network) {
    case 'LinkedIn':
      return LIMAXLEN - text.length - linkedInAllowances(share, text, links)
    case 'Twitter':
      return TWMAXLEN - lengthOnX(share, text, links)
    case 'Facebook':
      return FBMAXLEN - text.length
    case 'IG':
      return IGMAXLEN - text.length
    default:
      return WEBMAXLEN - text.length
  }
}

const address = /(?:\d{1,3}\.){3}\d{1,3}|[a-z\d()?:/.@%_+~#=]{2,256}\.[a-z]{2,6}\b/i

/** A space after a closing address, and the link of a post that shows media in the place of its article. */
function linkedInAllowances(share: Share, text: string, { sURLDomain = '' }: ShortLinks) {
  const { socialNetworks = {}, Link, addedImage, addedComposeMedia, video } = share
  const toLinkedIn = Object.keys(socialNetworks).some(target => target.includes('LinkedIn'))
  const closing = toLinkedIn && address.test(text.split(/\s+/).at(-1)!) ? 1 : 0
  return closing + (Link && (addedImage || addedComposeMedia || video) ? sURLDomain.length + SHORT_LINK_ID : 0)
}

/** The article's link follows the comment unless that holds it already. */
function lengthOnX({ Link, origLink, sURL }: Share, text: string, { placeholder }: ShortLinks) {
  const holdsLink = [Link, origLink, sURL, placeholder].some(link => link && text.includes(link))
  const addressed = text.startsWith('@') ? 1 : 0
  return twitter.parseTweet(text).weightedLength + (Link && !holdsLink ? X_LINK : 0) + addressed
}
