import type { CardItem } from '@/articles/types/CardItem'
import type { SuggestedQuote } from '@/articles/types/Share'
import { escapeRegExp } from '@/platform/escapeRegExp'
import { langDoc } from '@/session/LangService'
import { mandatoryTags, withMandatoryTags } from '../mandatoryTags'

/** A comment that the user can choose. */
export interface Offer {
  text: string
  /** Other fields that the share gets with it. */
  more: Partial<CardItem>
  /** Set when the service has written the comment. */
  responseId?: string
}

/** The comments that the organisation has written for an article. */
export const ownOffers = ({ commentURL, suggestedCommentMentions, suggestedComments = [] }: CardItem): Offer[] =>
  suggestedComments.map((comment, position) => ({
    text: commentURL ? `${comment} ${langDoc.shareTools.commentURLPlaceholder}` : comment,
    more: {
      aiGenComment: undefined,
      linkedinMentions: suggestedCommentMentions?.find(({ index }) => index === position)?.mentions ?? [],
    },
  }))

/** Sentences of an article. */
export const quoteOffers = (quotes: SuggestedQuote[], share: CardItem): Offer[] =>
  quotes.map(quote => ({ text: addMandatoryTags(withHashtags(quote), share), more: { aiGenComment: undefined } }))

/** Comments that the service has written, each on one line. */
export const writtenOffers = (comments: SuggestedQuote[], share: CardItem, withTags: boolean): Offer[] =>
  comments.map(({ hashtags = [], quote, responseId }) => {
    const tags = withTags ? hashtags.map(hashtag => `#${hashtag.trim()}`) : []
    const text = [quote.replace(/\r\n?|\n/g, ''), ...tags].join(' ')
    return { text: addMandatoryTags(text, share), more: { aiGenComment: true }, responseId }
  })

const addMandatoryTags = (comment: string, share: CardItem) => [comment, ...mandatoryTags(share)].join(' ')

const letter = String.raw`[\wÀ-ÖØ-öø-ž]`

/** Words of the sentence become hashtags in their place; the other hashtags follow. */
function withHashtags({ hashtags = [], quote }: SuggestedQuote): string {
  let text = quote
  const others: string[] = []
  for (const word of hashtags.map(hashtag => hashtag.trim())) {
    const inText = new RegExp(`(?<!${letter})#?${escapeRegExp(word)}(?!${letter})`, 'gi')
    if (!/\s/.test(word) && text.search(inText) >= 0) text = text.replace(inText, () => `#${word}`)
    else others.push(`#${word.toLowerCase().replace(/\s/g, '')}`)
  }
  return [text, ...others].join(' ')
}

/** Whether the comment of a share is the user's own: not a proposed one, also with the required tags added. */
export function hasOwnWords(share: CardItem): boolean {
  const { comment = '', edited, quotes = [], suggestedComments = [] } = share
  const proposed = ['', ...suggestedComments, ...quoteOffers(quotes, share).map(({ text }) => text)]
  const withTags = proposed.map(text => withMandatoryTags({ ...share, comment: text }).trim())
  return !!edited && !withTags.includes(comment.trim())
}
