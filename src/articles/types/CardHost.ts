import type { Component } from 'vue'
import type { RequestOptions } from '@/session/http'
import type { ArticleStatistics } from './Article'
import type { CardItem } from './CardItem'
import type { Share } from './Share'
import type { TermImprovementCard } from './TermImprovementCard'

/** The lists that cards stand in. */
export type ListKind =
  | 'feed'
  | 'search'
  /** Articles like another one. */
  | 'related'
  | 'help'
  /** Articles for one contact. */
  | 'contact'
  /** The first share of somebody new. */
  | 'firstShare'
  | 'compose'
  | 'schedule'
  | 'recommended'
  | 'drafts'
  | 'history'
  /** One notification, and all of them. */
  | 'notice'
  | 'notifications'
  | 'yearInReview'
  | 'topPosts'

/** What a screen tells the cards of a list; it sets only what it has. */
export interface CardHost {
  list: ListKind
  /** What the feed shows: "All", a stream's id, "RSS", "Bookmarks" or "Previously Hidden Articles". */
  view?: string
  /** The feed's filter, by which a share tells where it was made. */
  filter?: string
  /** Whether somebody was led past the card at this place: it is drawn once they get near it. */
  isPassed?(position: number): boolean
  /** The cards on the screen. */
  articles?: CardItem[]
  /** Draws the original card; without it, the person's own choice holds. */
  origCard?: boolean
  /** Each stream has a section under its name. */
  showAsSections?: boolean
  /** Articles can be shared from here; what the button says to a delegate. */
  allowShare?: boolean
  postLabel?: string
  /** Shares can be taken off the schedule. */
  allowDelete?: boolean
  /** What stands at the foot of each card, for lists that have something else to do than to share. */
  foot?: Component
  /** For whom the articles are. */
  contact?: { contactguid: string; contactType?: string; email?: string }
  /** What has been attached to the post that is written here, and who watches it on its way. */
  attached?: { files: File[]; watched?: RequestOptions['watched'] }
  /** The figure by which the articles are sorted, and its name. */
  sortedBy?: { figure: keyof ArticleStatistics; name: string }
  /** Which figures the top articles are about; both without it. */
  interactions?: 'clicks' | 'likesAndComments'
  /** Interest terms that a card among the others suggests. */
  terms?: { card: TermImprovementCard; add(): unknown; adjust(): unknown }

  /** Hears of a share that has been saved from here: its card may have gone, or moved. */
  saved?(share: Share): unknown
  /** Follows the button of a notice. */
  follow?(url: string, article: CardItem): unknown
  /** Closes the notice for good. */
  closeNotice?(): unknown
  /** Shows another view of the feed. */
  show?(view: string): unknown
  /** Loads everything anew, as the person's sources have changed. */
  reload?(): unknown
}
