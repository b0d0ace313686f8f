import type { CardItem } from '@/articles/types/CardItem'
import { withMandatoryTags } from './mandatoryTags'
import { quoteOffers } from './suggested/wording'

/** Whether the comment of a share is the user's own: not a proposed one, also with the required tags added. */
export function hasOwnWords(share: CardItem): boolean {
  const { comment = '', edited, quotes = [], suggestedComments = [] } = share
  const proposed = ['', ...suggestedComments, ...quoteOffers(quotes, share).map(({ text }) => text)]
  const withTags = proposed.map(text => withMandatoryTags({ ...share, comment: text }).trim())
  return !!edited && !withTags.includes(comment.trim())
}
