/*
 * Turns the raw fields of a card into the texts and links that tell where its share went.
 * `shareEntries` walks the chosen targets, gives each its figures and the address of its post, and
 * appends what `failures` finds in `errorArr`. A target key ties these sources together: it is
 * split for its network and id, and looks up the post in `mediaIds`.
 */
import { outsideAddress } from '@/platform/address'
import { deployment } from '@/platform/deployment'
import { langDoc } from '@/session/LangService'
import { fillText } from '@/texts/fillText'
import { scheduledDay, scheduledTime } from '@/ui/format/schedule'
import { formatNumber } from '@/ui/format/texts'
import { isNetwork, splitTarget, targetKey, type Network } from '../../targets'
import type { CardItem } from '../../types/CardItem'
import type { SendError } from '../../types/Share'

/** A target where a share was published, or refused. */
export interface ShareEntry {
  target: string
  /** For example "3 Likes, 1 Comment". */
  interactions?: string
  /** The address of the post. */
  link?: string
  /** Why it was refused. `failure` may hold markup from our texts; `detail` is plain text from the network. */
  failure?: string
  detail?: string
}

/** "Shared on Jan 5 at 3:05pm to:" */
export function sharedOnLine({ deviceShare, postTime, sysGenNotification }: CardItem): string {
  // A notification that went to no device gets an empty line.
  if (sysGenNotification && !deviceShare) return ''
  const { sharedOn } = langDoc.articleCard
  return fillText(sharedOn, { '[ShareDate]': scheduledDay(postTime), '[ShareTime]': scheduledTime(postTime) }).replace(
    '.',
    '',
  )
}

const counted = (count: number, noun: string, many: boolean) => `${formatNumber(count)} ${noun}${many ? 's' : ''}`

/**
 * An unknown count gives no text, but a count of 0 does, in the plural.
 */
export const clicksOf = ({ hitCount }: CardItem) =>
  hitCount === undefined ? '' : counted(hitCount, langDoc.sharedTerms.click, hitCount !== 1)

/**
 * The first flag that is set wins, so the order of these tests matters when a card has several.
 */
export function deviceChannel(article: CardItem): string {
  const channels = langDoc.directives
  if (article.shareByEmail) return channels?.deviceEmail
  if (article.shareByDeviceSMS) return channels?.deviceSMS
  if (article.shareByInAppSMS) return channels?.inAppSMS
  return article.generateDirectLink ? channels?.sURL : channels?.directSharing
}

/** Published posts first, then the networks that refused. */
export function shareEntries(article: CardItem): ShareEntry[] {
  // Counts the posts met so far on each network: two chosen LinkedIn targets get the figures at
  // positions 0 and 1.
  const seen = { LinkedIn: 0, Twitter: 0, Facebook: 0, IG: 0 }
  const sent = Object.entries(article.socialNetworksShared ?? {}).flatMap(([target, chosen]): ShareEntry[] => {
    const { network } = splitTarget(target)
    // Has to come before the counting below, or a target that wasn't chosen would shift the
    // figures of the next ones.
    if (!chosen || network === 'Brevano') return []
    if (!isNetwork(network)) return [{ target }]
    const interactions = interactionsOf(article, target, network, seen[network]++)
    return [{ target, interactions, link: outsideAddress(linkTo(article, target, network)) }]
  })
  // A notification lists only the posts that have figures; refusals are added all the same.
  const worthTelling = article.sysGenNotification ? sent.filter(({ interactions }) => interactions) : sent
  return [...worthTelling, ...failures(article)]
}

/** The figures come in the order of the posts, without the names of their targets. */
function interactionsOf({ socialData = {} }: CardItem, target: string, network: Network, nth: number) {
  // Each function returns likes first, then comments; only that of the given network is called.
  const figures = {
    LinkedIn: () => {
      const post = socialData.LinkedIn?.[nth]
      return [post?.likesSummary?.totalLikes, post?.commentsSummary?.aggregatedTotalComments]
    },
    Twitter: () => {
      const { like_count, quote_count = 0, reply_count = 0 } = socialData.Twitter?.[nth]?.public_metrics ?? {}
      // Quotes count as comments: 2 replies and 1 quote make 3.
      return [like_count, reply_count + quote_count]
    },
    Facebook: () => {
      // Found by id instead of position: a post `12_34` belongs to the target with the id 12.
      const post = socialData.Facebook?.find(({ id }) => id.split('_')[0] === splitTarget(target).id)
      return [post?.reactions?.summary?.total_count, post?.comments?.data?.length]
    },
    IG: () => [socialData.IG?.[0]?.like_count, socialData.IG?.[0]?.comments_count],
  }
  // Missing figures become 0, and zeros are left out below, so a post without any reaction gives
  // an empty string.
  const [likes = 0, comments = 0] = figures[network]()
  const nouns = langDoc.sharedTerms
  return [
    likes > 0 ? counted(likes, nouns.likes, likes > 1) : '',
    comments > 0 ? counted(comments, nouns.comments, comments > 1) : '',
  ]
    .filter(Boolean)
    .join(', ')
}

/** Keeps the colons of a post's id readable. */
const segment = (text: string) => encodeURIComponent(text).replaceAll('%3A', ':')

function linkTo(article: CardItem, target: string, network: Network): string | undefined {
  const media = article.mediaIds?.[target]
  // The entry is either the id itself or an object, which holds it under another name for
  // LinkedIn.
  const id = typeof media === 'string' ? media : network === 'LinkedIn' ? media?.updateKey : media?.id
  // Comes before the test of `id`, because this link is made from a short code and needs no media
  // id.
  if (network === 'IG') {
    const code = article.IGShortCodes?.[splitTarget(target).id ?? ''] ?? article.shortCode
    return code && `${deployment.instagramURL}/p/${segment(code)}`
  }
  if (!id) return undefined
  if (network === 'LinkedIn') return `${deployment.linkedInURL}/feed/update/${segment(id)}`
  if (network === 'Twitter') return `${deployment.xURL}/id/status/${segment(id)}`
  return `${deployment.facebookURL}/${segment(id)}`
}

/** A network that has the post in the end didn't refuse it. */
export function failures({ errorArr = [], mediaIds = {} }: CardItem): ShareEntry[] {
  return errorArr.flatMap(error => {
    // Must have the same form as the keys of `mediaIds`, or a target that has its post would still
    // be listed as refused.
    const target = targetKey(error.type, error.companyId)
    return isNetwork(error.type) && !mediaIds[target] ? { target, ...reasonOf(error) } : []
  })
}

function reasonOf({ error, message, tcStatus, type }: SendError): Pick<ShareEntry, 'failure' | 'detail'> {
  const { compliancePostError, networkError, tokenExpiredPosting } = langDoc.controller
  if (tcStatus === 1) return { failure: tokenExpiredPosting }
  if (tcStatus === 3) return { failure: compliancePostError }
  // Twitter falls back on `message` when there is no code, IG doesn't. With neither, the detail is
  // an empty string.
  const own = type === 'IG' ? error?.data?.error?.message : type === 'Twitter' ? error?.errorCode : undefined
  return { failure: networkError, detail: String((type === 'IG' ? own : (own ?? message)) ?? '') }
}
