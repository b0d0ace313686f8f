/*
 * Turns the loaded numbers into short lists of figures, each a formatted value with its caption,
 * for the cards of the overview. The functions keep no state; their texts come from the current
 * language when they are called.
 */
import { currentLang, langDoc } from '@/session/LangService'
import { formatNumber } from '@/ui/format/texts'
import { percent, ratio } from '../ratios'
import type { InsightSummary, OfferSummary } from '../records'

/**
 * `value` is already formatted text, so any calculation has to come before it.
 */
export interface Figure {
  value: string
  text: string
}

const figure = (value: number, text: string): Figure => ({ value: formatNumber(value), text })

/** "1 Article", "2 Articles"; 0 takes the plural in English only. */
const articleCount = (count: number) =>
  langDoc.topPosts.contentByTypeArticles + (count === 1 || (count === 0 && currentLang() === 'fr') ? '' : 's')

export const contentFigures = ({ articles, media }: InsightSummary) => [
  figure(articles + media, langDoc.topPosts.contentByTypeTotal),
  figure(media, langDoc.topPosts.contentByTypeMedia),
  figure(articles, articleCount(articles)),
]

export function engagementFigures({ clicks, comments, likes, shares }: InsightSummary) {
  const texts = langDoc.topPosts
  // Multiplying, rounding and dividing by 10 keeps one decimal: 2.34 becomes 23.4, then 23, then
  // 2.3.
  const each = Math.round(ratio(clicks + likes + comments, shares) * 10) / 10
  return [
    figure(clicks, texts.clicks),
    figure(likes + comments, texts.likesAndComments),
    figure(each, texts.engagementRatio),
  ]
}

export function readerFigures({ repeatReaders, totalReaders }: InsightSummary) {
  const texts = langDoc.topPosts
  return [
    figure(totalReaders, texts.readers),
    figure(repeatReaders, texts.repeatReadersText),
    figure(percent(repeatReaders, totalReaders), texts.repeatRatio),
  ]
}

/**
 * A missing number of offers counts as 0 here, whereas the activity chart leaves out its bar.
 */
export function offerFigures({ leads, offers = 0 }: OfferSummary) {
  const texts = langDoc.topPosts
  return [figure(offers, texts.offers), figure(leads, texts.leads), figure(percent(leads, offers), texts.conversion)]
}
