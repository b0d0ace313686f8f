import type { CardHost } from '../types/CardHost'
import type { CardItem } from '../types/CardItem'
import { BookmarkActions } from './BookmarkActions'
import { FeedbackActions } from './FeedbackActions'
import { HidingActions } from './HidingActions'
import { cardMenu } from './menu/cardMenu'
import { OpeningActions } from './OpeningActions'

/** What one can do on the cards of one list. */
export function CardActions(host: CardHost, modern: boolean) {
  const bookmarks = BookmarkActions(host)
  return {
    ...OpeningActions(host, modern),
    ...bookmarks,
    ...HidingActions(host),
    ...FeedbackActions(host),
    menuItems: (article: CardItem, position: number) => cardMenu(article, position, host, bookmarks),
  }
}

export type CardActions = ReturnType<typeof CardActions>
