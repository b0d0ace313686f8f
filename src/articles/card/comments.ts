import { langDoc } from '@/session/LangService'
import { allowSharing, getCurrAccOwnerDelegatingFor } from '@/session/UserData'
import { commentBudget, formatComment, isCommentOnly, unsafeComment } from '@/ui/format/comment'
import type { CardHost } from '../types/CardHost'
import type { CardItem } from '../types/CardItem'
import { rulesOf } from '../types/cardRules'
import { isReadOnly } from './facts'

/** The link in a comment is only made when the article is shared: until then, a sample is shown. */
function commentOf({ comment = '', commentURL, shared }: CardItem, host: CardHost) {
  const hidesLink = !shared && rulesOf(host).hidesCommentLink
  return commentURL && hidesLink ? comment.replaceAll(commentURL, langDoc.shareTools.commentURLPlaceholder) : comment
}

/** The original card cuts long comments unless `whole` is set. */
export const commentMarkup = (article: CardItem, host: CardHost, whole = false) =>
  unsafeComment({ ...article, comment: commentOf(article, host), fromQuote: whole })

/** Whether the card shows only a part of the comment. */
export const overflows = (article: CardItem) =>
  !!article.comment &&
  formatComment(article.comment, ...commentBudget(article.comment, isCommentOnly(article))).overflow

/** The user can't change the comment, only read it. */
export const onlyReads = (article: CardItem) =>
  isReadOnly(article) || !allowSharing() || !getCurrAccOwnerDelegatingFor().allowSuperPublisher
