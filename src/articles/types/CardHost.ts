import type { Component } from 'vue'
import type { RequestOptions } from '@/session/http'
import type { ArticleStatistics } from './Article'
import type { CardItem } from './CardItem'
import type { Share } from './Share'
import type { TermImprovementCard } from './TermImprovementCard'

export type ListKind =
  | 'feed'
  | 'search'
  /** Articles similar to another one. */
  | 'related'
  | 'help'
  /** Articles for one contact. */
  | 'contact'
  /** A new user's first share. */
  | 'firstShare'
  | 'compose'
  | 'schedule'
  | 'recommended'
  | 'drafts'
  | 'history'
  /** One notification, in a dialog. */
  | 'notice'
  | 'notifications'
  | 'yearInReview'
  | 'topPosts'

/** What a screen tells the cards of its list. */
export interface CardHost {
  list: ListKind
  /** What the feed shows: "All", a stream's id, "RSS", "Bookmarks" or "Previously Hidden Articles". */
  view?: string
  /** The feed's filter; a share tells the server where it was made. */
  filter?: string
  /** Whether the page jumped over the card at this position: it is drawn only when it comes near the window. */
  isPassed?(position: number): boolean
  /** Marks a card that the user has asked for. Screen readers read the answer with its title. */
  marked?(article: CardItem): string | undefined
  /** The cards on the screen. */
  articles?: CardItem[]
  /** Draws the original card; if absent, the user's setting decides. */
  origCard?: boolean
  /** Each stream has a section with a title. */
  showAsSections?: boolean
  allowShare?: boolean
  postLabel?: string
  /** Replaces the share buttons at the foot of each card. */
  foot?: Component
  /** The articles can be sent to this person. */
  contact?: { contactguid: string; contactType?: string; email?: string }
  /** Files of the post that is being written; `watched` follows their upload. */
  attached?: { files: File[]; watched?: RequestOptions['watched'] }
  /** The figure by which the articles are sorted, and its name. */
  sortedBy?: { figure: keyof ArticleStatistics; name: string }
  /** The figures that top articles show; both if absent. */
  interactions?: 'clicks' | 'likesAndComments'
  /** The card that suggests interest terms. */
  terms?: { card: TermImprovementCard; add(): unknown; adjust(): unknown }

  /** Called when a share has been saved from here: its card may be gone, or in another place. */
  saved?(share: Share): unknown
  /** Called when the button of a notice is pressed. */
  follow?(url: string, article: CardItem): unknown
  /** Closes the notice for good. */
  closeNotice?(): unknown
  /** Shows another view of the feed. */
  show?(view: string): unknown
  /** Loads the articles again, after the user's sources have changed. */
  reload?(): unknown
}
