import { reactive } from 'vue'
import { user } from '@/session/UserData'
import { workingCopy } from '@/session/workingCopy'
import { isCommentOnly } from '@/ui/format/comment'
import { getClientArticleForATSLink } from '../content/lookups'
import { drawnFrom } from '../content/lists/identity'
import { held, savedId, shareOfArticle, shareWith } from '../content/shares'
import type { CardHost } from '../types/CardHost'
import type { CardItem } from '../types/CardItem'
import { rulesOf } from '../types/cardRules'
import type { Share } from '../types/Share'
import { showsOutcome } from './facts'
import { hasGoneOut } from './share/shareState'

/**
 * The name of what is saved from a card: of the share, or of a new one for the article. The words of one share must not
 * get into another one of the same article.
 */
export function nameOf(card: CardItem): string {
  const { artid, auid, Link, oldSURL, shareAgain } = card
  const id = savedId(card)
  if (id) return `share ${id}`
  return shareAgain ? `again ${oldSURL}` : `article ${artid ?? Link ?? auid}`
}

/** The names of what is being saved. */
export const beingSaved = reactive(new Set<string>())

/** The fields in which a share decides what its article's card shows. */
const ofShare = [
  ...(['shared', 'sURL', 'draft', 'posted', 'postNow', 'compliantShareNow', 'delegate', 'delegateRec'] as const),
  ...(['date', 'time', 'postTime', 'slot', 'socialNetworks', 'socialNetworksShared', 'mediaIds', 'errorArr'] as const),
  ...(['checkCompliance', 'compliant', 'compliance', 'complianceEntId', 'compliantShareId'] as const),
  ...(['preCheckDisposition', 'policyViolations', 'edited', 'networkSuggested'] as const),
] satisfies (keyof Share)[]
/** The fields of a post that come from the page of its link. */
export const pageFields = [
  ...(['Link', 'TrackLink', 'Domain', 'lang'] as const),
  ...(['Title', 'origTitle', 'Description', 'Content'] as const),
] satisfies (keyof Share)[]
const ofContent = [...pageFields, 'comment', 'linkedinMentions', 'Image', 'Images'] as const

export const pick = (share: Partial<Share>, fields: readonly (keyof Share)[]) =>
  Object.fromEntries(fields.map(field => [field, share[field]])) as Partial<Share>

/**
 * The share that the card of an article shows: the one that it has shown before, or that the server names, as long as it
 * is still to come; else the first of the article's others. It may be the article itself, as the server has sent it.
 */
function shareOf(article: CardItem, before?: CardItem): Share | undefined {
  const find = (card: CardItem) => shareWith(savedId(card))
  // The lists only have the latest of what was published.
  const isOlder = !!article.shared && (!held.areLoaded || hasGoneOut(article))
  const named = (before?.auid === article.auid && find(before)) || find(article) || (isOlder ? article : undefined)
  if (named && !hasGoneOut(named)) return named
  const other = shareOfArticle(article)
  return named && (!other || other.draft) ? named : other
}

/** By `artid`: the comments of the articles themselves, where the server had sent that of a share in their place. */
const given = reactive(new Map<string, string>())

/** To be called when the share of an article was deleted: only the server knows what the article itself says. */
export async function readGivenComment({ artid, Link }: CardItem) {
  const article = artid && (await getClientArticleForATSLink(Link, artid, { quiet: true }))
  if (article) given.set(artid, article.comment ?? '')
}

function givenComment(card: CardItem): string {
  const { artid = '', comment = '', commentURL = '', edited, sURL } = card
  // Without any words, the card of a comment would be empty.
  const known = edited && !isCommentOnly(card) ? '' : comment
  // The share had its own short link in place of the article's.
  return given.get(artid) ?? known.replaceAll(`${user.settings.sURLDomain}${sURL}`, commentURL)
}

function withShare(article: CardItem, share: Share | undefined): CardItem {
  if (share === article) return article
  const { articleSharedCounts: counts } = article
  const articleSharedCounts = counts?.scheduledAt ? { ...counts, scheduledAt: share?.postTime } : counts
  if (share) return { ...share, ...article, ...pick(share, [...ofShare, ...ofContent]), articleSharedCounts }
  if (!article.shared && !article.draft) return article
  return { ...article, ...pick({}, ofShare), comment: givenComment(article), articleSharedCounts }
}

/** A card at the moment of a press: whatever loads meanwhile, the act goes on with this. */
export function asSeen(card: CardItem): CardItem {
  const sURL = savedId(card)
  // A share has a key of its own.
  const { auid } = shareWith(sURL) ?? card
  return { ...workingCopy(card), auid, sURL, running: undefined }
}

/**
 * What a card draws: the record of its list, and the share of the article with it. Lists of shares, and cards about what
 * came of one, show that. `before` is what the card has drawn last.
 */
export function shownCard(record: CardItem, host: CardHost = { list: 'feed' }, before?: CardItem): CardItem {
  const followsShares = rulesOf(host).stage === 'offered' && !showsOutcome(record, host)
  const shown = followsShares ? withShare(record, shareOf(record, before)) : record
  const running = beingSaved.has(nameOf(shown))
  return shown === record && !running ? record : drawnFrom(record, { ...shown, running })
}
