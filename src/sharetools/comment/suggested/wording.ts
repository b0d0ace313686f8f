import type { CardItem } from '@/articles/types/CardItem'
import type { SuggestedQuote } from '@/articles/types/Share'
import { escapeRegExp } from '@/platform/escapeRegExp'
import { langDoc } from '@/session/LangService'
import { mandatoryTags } from '../mandatoryTags'

/** A comment that the person can choose, and what else its share takes over with it. */
export interface Offer {
  text: string
  more: Partial<CardItem>
  /** Names a comment that was written for them. */
  responseId?: string
}

/** The comments that the organisation has worded for an article. */
export const ownOffers = ({ commentURL, suggestedCommentMentions, suggestedComments = [] }: CardItem): Offer[] =>
  suggestedComments.map((comment, place) => ({
    text: commentURL ? `${comment} ${langDoc.shareTools.commentURLPlaceholder}` : comment,
    more: {
      aiGenComment: undefined,
      linkedinMentions: suggestedCommentMentions?.find(({ index }) => index === place)?.mentions ?? [],
    },
  }))

/** Sentences of an article. */
export const quoteOffers = (quotes: SuggestedQuote[], share: CardItem): Offer[] =>
  quotes.map(quote => ({ text: withOwnTags(withHashtags(quote), share), more: { aiGenComment: undefined } }))

/** Comments that were written for the person, in one piece each. */
export const writtenOffers = (comments: SuggestedQuote[], share: CardItem, withTags: boolean): Offer[] =>
  comments.map(({ hashtags = [], quote, responseId }) => {
    const tags = withTags ? hashtags.map(hashtag => `#${hashtag.trim()}`) : []
    const text = [quote.replace(/\r\n?|\n/g, ''), ...tags].join(' ')
    return { text: withOwnTags(text, share), more: { aiGenComment: true }, responseId }
  })

/** With the tags that the organisation wants in each comment. */
const withOwnTags = (comment: string, share: CardItem) => [comment, ...mandatoryTags(share)].join(' ')

const letter = String.raw`[\wÀ-ÖØ-öø-ž]`

/** A word of the sentence becomes a hashtag where it stands; the other hashtags follow. */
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
