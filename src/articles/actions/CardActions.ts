/*
 * Puts the actions of a card together for one host. The menu gets the same bookmark actions as the
 * card, and only opening depends on `modern`. The actions are created once per call and share the
 * host.
 */
import type { CardHost } from '../types/CardHost'
import type { CardItem } from '../types/CardItem'
import { useBookmarkActions } from './BookmarkActions'
import { useFeedbackActions } from './FeedbackActions'
import { useHidingActions } from './HidingActions'
import { cardMenu } from './menu/cardMenu'
import { useOpeningActions } from './OpeningActions'

export function useCardActions(host: CardHost, modern: boolean) {
  const bookmarks = useBookmarkActions(host)
  return {
    ...useOpeningActions(host, modern),
    ...bookmarks,
    ...useHidingActions(host),
    ...useFeedbackActions(host),
    menuItems: (article: CardItem, position: number) => cardMenu(article, position, host, bookmarks),
  }
}

export type CardActions = ReturnType<typeof useCardActions>
