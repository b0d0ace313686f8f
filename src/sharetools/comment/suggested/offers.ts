import { isEditable } from '@/articles/card/facts'
import { getArticleQuotes } from '@/articles/content/lookups'
import type { CardItem } from '@/articles/types/CardItem'
import type { Share } from '@/articles/types/Share'
import { user } from '@/session/UserData'
import { changeShare } from '@/shares/lists'
import { hasNetworkComments } from '../networkComments'
import { ownOffers, quoteOffers, type Offer } from './wording'

/** The service can read the page, to take comments from it. */
const isReadable = ({ Link, streamType }: CardItem) => !Link?.endsWith('.pdf') && streamType !== 'Engage'

/** The organisation has written several comments, or sentences of the article can be used. */
export function showSuggestedComments(article: CardItem): boolean {
  const { hasAdminComment, Link, rss, suggestedComments = [] } = article
  const { entTools } = user.settings
  const hasChoice = suggestedComments.length > 1
  if (hasAdminComment && hasChoice) return true
  if (!entTools) return !!Link || hasChoice
  if (!entTools.aiGeneratedUserComments || entTools.aiGeneratedUserCommentsWithChatGPT) return false
  return (!!Link || hasChoice) && !rss && !hasNetworkComments(article) && isReadable(article) && isEditable(article)
}

/** The service can write comments on the article. */
export const showGenerateComment = (article: CardItem) =>
  !!user.settings.entTools?.aiGeneratedUserCommentsWithChatGPT &&
  !!article.Link &&
  isReadable(article) &&
  isEditable(article)

/** Loads sentences of the article into its `quotes`. Returns whether they are there. */
async function loadQuotes(article: CardItem, quiet = false): Promise<boolean> {
  const { Link } = article
  if (article.quotes?.length) return true
  const found = await getArticleQuotes(article, false, user.settings.entTools?.aiCommentPref, { quiet })
  // A new post may have another link by now.
  if (found && article.Link === Link) article.quotes = found.items ?? []
  return !!article.quotes
}

/** Nothing when loading has failed. */
export async function loadOffers(share: CardItem): Promise<Offer[] | undefined> {
  if (share.suggestedComments?.length) return ownOffers(share)
  return (await loadQuotes(share)) ? quoteOffers(share.quotes!, share) : undefined
}

/** The card of a share without a comment proposes one. */
export async function proposeComment(share: Share) {
  const copy = { ...share }
  if (!share.comment && showSuggestedComments(share) && (await loadQuotes(copy, true)))
    changeShare(share.sURL, { quotes: copy.quotes })
}
