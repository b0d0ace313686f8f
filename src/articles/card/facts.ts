import { readAddress } from '@/platform/address'
import { deployment } from '@/platform/deployment'
import { langDoc } from '@/session/LangService'
import { root } from '@/session/root'
import { allowCompose, mainAcc, user } from '@/session/UserData'
import { showDate } from '@/ui/format/age'
import { getStreamParams, getStreamTitle as streamTitleOf } from '@/ui/format/articles'
import { isCommentOnly } from '@/ui/format/comment'
import { isFuture, toDate, type DateValue } from '@/ui/format/dates'
import { fileName, getDomain } from '@/ui/format/links'
import { formatNumber, labelled, truncateText } from '@/ui/format/texts'
import { networks, type Network } from '../targets'
import type { CardHost } from '../types/CardHost'
import type { CardItem } from '../types/CardItem'
import { rulesOf } from '../types/cardRules'

export const isImagePost = ({ addedImage, Images }: CardItem) => !!addedImage && !!Images?.length

/** A post that the user wrote with pictures or a video, and without a link. */
export const isPicturePost = ({ composed, Images, Link, video }: CardItem) =>
  !!composed && (!!Images?.length || (!!video && !Link))

const isPast = (date: DateValue) => (toDate(date)?.getTime() ?? Infinity) < Date.now()

/** Recommendations that aren't for a certain date carry one after this year. */
const LAST_REAL_YEAR = 2100

export const isPlanned = (moment: DateValue) => isFuture(moment) && toDate(moment)!.getUTCFullYear() <= LAST_REAL_YEAR

export const isExpired = (article: CardItem) => isPast(article.inActiveDate)

/** Neither withdrawn nor expired. */
export const isCurrent = (article: CardItem) => !article.hasUnscheduled && !isExpired(article)

/** Can be read but not shared: marked so, not active yet, or waiting for its turn in a stream with a fixed order. */
export function isReadOnly(article: CardItem): boolean {
  if (article.readOnly || isFuture(article.activeDate)) return true
  return !!article.sequentialOrder && !!getStreamParams(article.sid ?? '')?.isSequential
}

/** Whether the user may change the comment. */
export function isEditable({ composed, isEditable, sid = '', streamType }: CardItem): boolean {
  if (isEditable !== undefined) return isEditable
  const stream = user.settings.artStreams?.[sid]
  return !streamType || !stream || (stream.edit ?? true) || (!!composed && allowCompose())
}

export const isHiddenView = (host: CardHost) => host.view === 'Previously Hidden Articles'

export function showsOutcome({ client, posted }: CardItem, host: CardHost): boolean {
  const { showsOutcomeOf } = rulesOf(host)
  if (showsOutcomeOf === 'own') return !client
  return showsOutcomeOf === 'all' || (showsOutcomeOf === 'posted' && !!posted)
}

export const getStreamTitle = (article: CardItem) =>
  article.campaignNotification ? langDoc.card.notifications : streamTitleOf(article)

const STREAM_TITLE = 28

/** The stream's title, cut to fit into the card's head; `whole` is the full title if it was cut. */
export function streamLabel(article: CardItem): { text: string; whole?: string } {
  const title = getStreamTitle(article)
  return mainAcc() && title.length > STREAM_TITLE
    ? { text: truncateText(STREAM_TITLE, title), whole: title }
    : { text: title }
}

/** A document that the service stores itself. */
export function isStoredPdf(link: string | undefined): boolean {
  const store = deployment.documentStorageHost
  const address = readAddress(link)
  if (!store || !address) return false
  const { hostname, pathname } = address
  return (hostname === store || hostname.endsWith(`.${store}`)) && /\.pdf$/i.test(pathname)
}

const domainLimit = (modern: boolean) => (modern ? (root.isMobile ? 18 : 24) : 25)

/** The site and the date. */
export function origin(article: CardItem, modern: boolean): string[] {
  const { Domain, Link } = article
  const isDocument = !Domain && isStoredPdf(Link)
  const place = isDocument ? `PDF · ${fileName(Link)}` : truncateText(domainLimit(modern), Domain || getDomain(Link))
  const date = showDate((article.artid && article.lastUpdatedOn) || article.CreatedOn)
  return [place, date].filter(Boolean)
}

const TITLE = 90
export const titleOf = (article: CardItem) => truncateText(TITLE, article.origTitle || article.Title)

/** Some users may share only to certain networks. */
export function isNetworkAllowed(
  { sharingPermissions }: Pick<CardItem, 'sharingPermissions'>,
  network: Network,
): boolean {
  if (!user.isNetworkRestricted) return true
  const { social, socialNetworkPermissions: allowed } = sharingPermissions ?? {}
  return !!social && (!allowed || !!allowed[permissionName[network]])
}

const permissionName = { Twitter: 'twitter', IG: 'instagram', LinkedIn: 'linkedin', Facebook: 'facebook' } as const

const sharedCount = {
  Twitter: 'twitterSharedCount',
  IG: 'instagramSharedCount',
  LinkedIn: 'linkedInSharedCount',
  Facebook: 'facebookSharedCount',
} as const

/** Where the user has shared it already; nothing while another share is still scheduled. */
export function sharedBefore({ articleSharedCounts: counts }: CardItem): { text: string; on: Network[] } | undefined {
  if (!counts || counts.scheduledAt) return undefined
  const on = networks.filter(network => counts[sharedCount[network]])
  const often = on.some(network => counts[sharedCount[network]]! > 1)
  return on.length ? { text: often ? langDoc.card.sharedOften : langDoc.card.sharedOnce, on } : undefined
}

/** Whether the user can publish on LinkedIn, X or Facebook. */
export function canShare(): boolean {
  const { LinkedIn, Twitter, Facebook } = user.settings.socialNetworks ?? {}
  return !!(
    LinkedIn?.share ||
    Twitter?.share ||
    LinkedIn?.companyShare ||
    Twitter?.companyShare ||
    Facebook?.companyShare
  )
}

/** The networks for an article, for users who may share only to certain networks, until the card shows its accounts. */
export function allowedNetworks(article: CardItem, host: CardHost): Network[] {
  if (!user.isNetworkRestricted || !article.sharingPermissions?.social || !canShare()) return []
  if (showShareDetail(article, host) || showsOutcome(article, host)) return []
  const connected = user.settings.socialNetworks
  return networks.filter(network => connected?.[network]?.valid && isNetworkAllowed(article, network))
}

export function engagement({ statistics }: CardItem) {
  const names = langDoc.articleCard
  return (['clicks', 'likes', 'comments', 'shares'] as const).map(key => {
    const count = formatNumber(statistics?.[key] ?? 0)
    return { key, count, text: labelled(names[key], count) }
  })
}

/** The figure by which the search is sorted. */
export const sortedBy = ({ statistics }: CardItem, { sortedBy }: CardHost): string =>
  sortedBy ? labelled(sortedBy.name, formatNumber(statistics?.[sortedBy.figure] ?? 0)) : ''

/** Whether related content is offered; with an article, whether its card offers it. */
export function showMoreLikeThis(article?: CardItem, host?: CardHost): boolean {
  const { uuid, entTools } = user.settings
  if (!uuid || (entTools && !entTools.allowMoreLikeThis)) return false
  return !article || ((!host || rulesOf(host).leadsToRelated) && !!article.shared && !article.MLTLink)
}

/** Whether `ShareDetail` takes the place of the picture. */
export function showShareDetail(article: CardItem, host: CardHost): boolean {
  const { showsTargets, showsTopFigures, stage } = rulesOf(host)
  if (article.showVideo) return false
  if (stage === 'draft' || stage === 'recommended') return true
  if (!article.shared || article.running || stage === 'published') return false
  return showsTargets || !!(showsTopFigures ? article.fromClient : article.composed)
}

/** Whether the modern card has a button that shows the comment. */
export function hasCommentSwitch(article: CardItem, host: CardHost): boolean {
  const { comment, commentURL, deviceShare, modalNotification, shared, video } = article
  const { showsNoticeComment, stage } = rulesOf(host)
  const isPublished = stage === 'published'
  if (showShareDetail(article, host)) return false
  if (comment && shared && video && !isPublished) return true
  if (isCommentOnly(article) || (modalNotification && !showsNoticeComment)) return false
  if (isPublished) return !!comment && !deviceShare
  return !!(comment || commentURL) && stage !== 'written' && !shared
}

/** Nothing for notices that aren't shown in a list with sections. */
export function cardForm(
  article: CardItem,
  host: CardHost,
  modern: boolean,
): 'article' | 'notice' | 'terms' | undefined {
  const { campaignNotification, notification, shareFormat, sysGenNotification, termImprovement } = article
  const plain = !!notification && !campaignNotification
  if ((plain && !host.showAsSections) || (sysGenNotification && (notification || modern))) return 'notice'
  if (termImprovement) return 'terms'
  return (plain && shareFormat !== 'email template') || sysGenNotification ? undefined : 'article'
}
