import { langDoc } from '@/session/LangService'
import { allowSharing, getCurrAccOwnerDelegatingFor } from '@/session/UserData'
import { commentBudget, formatComment, isCommentOnly, unsafeComment } from '@/ui/format/comment'
import type { CardHost } from '../types/CardHost'
import type { CardItem } from '../types/CardItem'
import { rulesOf } from '../types/cardRules'
import { isReadOnly } from './facts'

/** Before an article is shared, the link inside its comment is still to be made: a sample stands for it. */
function commentOf({ comment = '', commentURL, shared }: CardItem, host: CardHost) {
  const hidesLink = !shared && rulesOf(host).hidesCommentLink
  return commentURL && hidesLink ? comment.replaceAll(commentURL, langDoc.shareTools.commentURLPlaceholder) : comment
}

/** A comment as it is drawn; on the original card a long one is cut unless it is wanted whole. */
export const commentMarkup = (article: CardItem, host: CardHost, whole = false) =>
  unsafeComment({ ...article, comment: commentOf(article, host), fromQuote: whole })

/** More than the card has room for. */
export const overflows = (article: CardItem) =>
  !!article.comment &&
  formatComment(article.comment, ...commentBudget(article.comment, isCommentOnly(article))).overflow

/** Reads a long comment instead of changing it. */
export const onlyReads = (article: CardItem) =>
  isReadOnly(article) || !allowSharing() || !getCurrAccOwnerDelegatingFor().allowSuperPublisher
