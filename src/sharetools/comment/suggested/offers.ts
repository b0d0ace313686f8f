import { isEditable } from '@/articles/card/facts'
import { getArticleQuotes } from '@/articles/content/lookups'
import type { CardItem } from '@/articles/types/CardItem'
import { user } from '@/session/UserData'
import { hasNetworkComments } from '../networkComments'
import { ownOffers, quoteOffers, type Offer } from './wording'

/** The page is one from which comments can be made. */
const isReadable = ({ Link, streamType }: CardItem) => !Link?.endsWith('.pdf') && streamType !== 'Engage'

/** There are comments to start from: several that the organisation has worded, or sentences of the article. */
export function showSuggestedComments(article: CardItem): boolean {
  const { hasAdminComment, Link, rss, suggestedComments = [] } = article
  const { entTools } = user.settings
  const hasChoice = suggestedComments.length > 1
  if (!entTools || (hasAdminComment && hasChoice)) return true
  if (!entTools.aiGeneratedUserComments || entTools.aiGeneratedUserCommentsWithChatGPT) return false
  return (!!Link || hasChoice) && !rss && !hasNetworkComments(article) && isReadable(article) && isEditable(article)
}

/** Comments can be written for the article. */
export const showGenerateComment = (article: CardItem) =>
  !!user.settings.entTools?.aiGeneratedUserCommentsWithChatGPT &&
  !!article.Link &&
  isReadable(article) &&
  isEditable(article)

/** Sees to it that an article has its sentences to start from; says whether they could be fetched. */
async function loadQuotes(article: CardItem, quiet = false): Promise<boolean> {
  if (article.quotes?.length) return true
  const found = await getArticleQuotes(article, false, user.settings.entTools?.aiCommentPref, { quiet })
  if (found) article.quotes = found.items ?? []
  return !!found
}

/** Those comments to start from; nothing when they couldn't be fetched. */
export async function loadOffers(share: CardItem): Promise<Offer[] | undefined> {
  if (share.suggestedComments?.length) return ownOffers(share)
  return (await loadQuotes(share)) ? quoteOffers(share.quotes!, share) : undefined
}

/** The card of a share that went out without a comment proposes one. */
export async function proposeComment(card: CardItem) {
  if (!card.comment && showSuggestedComments(card)) await loadQuotes(card, true)
}
