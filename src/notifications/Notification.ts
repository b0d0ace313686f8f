import type { ServerDate } from '@/articles/types/Article'
import type { CardItem } from '@/articles/types/CardItem'

/** What the organisation or the system tells the user. One about an article has the article's fields as well. */
export interface Notification extends Omit<Partial<CardItem>, 'shareFormat'> {
  nid: string
  /** A key of `kinds`, or one that is still unknown. */
  type: string
  /** "modal" is a dialog over the feed, "banner" stands above it, and any other is its first card. */
  style: 'modal' | 'banner' | (string & {})
  shareFormat?: string
  currentLang?: string
  Terms?: string[]
  startDate?: ServerDate
  endDate?: ServerDate
  /** An e-mail of the library, and the series that it belongs to. */
  template?: string
  ecommSubscribeId?: string
  ecommFrequency?: 'onetime' | (string & {})
  ecommTitle?: string
  ecommDescription?: string
  ecommThumbnail?: string
}
