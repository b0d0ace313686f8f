import { shallowReactive } from 'vue'
import type { CardHost, CardItem } from './types/CardItem'

/** The control that opened the share tools, to tell what for and to give the focus back. */
export interface Opener {
  /** "week" on share buttons, "edit" on edit buttons, "" in lists of shares. */
  type: 'week' | 'edit' | ''
  position: number
}

type CardAction = (article: CardItem, position: number, host: CardHost) => unknown

/** The roads that lead from a card, or from the feed, into other features. */
export interface Roads {
  openShareTools?: (article: CardItem, opener: Opener, host: CardHost, toSeveralOwners?: boolean) => unknown
  /** Asks whether to go to the schedule, where each network has a share of its own. */
  networkSuggestedAlert?: (article: CardItem) => unknown
  scheduleRecommended?: CardAction
  deleteShare?: CardAction
  duplicateShare?: CardAction
  removeWebShares?: CardAction
  /** By e-mail, or with "copyLink" as a short link. */
  deviceShare?: (article: CardItem, position: number, host: CardHost, kind?: 'copyLink') => unknown
  SMSShare?: CardAction
  getMoreLikeThis?: (article: CardItem) => unknown
  /** Says whether a share may have a comment, and opens it for one. */
  showAddComment?: (article: CardItem) => boolean
  addComment?: CardAction
  /** Tells the service that a notice was opened, or closes the present one for good. */
  clickNotification?: (article: CardItem) => unknown
  closeNotification?: () => unknown
  advancedSettings?: () => unknown
  /** The configuration of the person's streams: the page of one of them, the professional one, or their list. */
  streamConfig?: (opened?: { title?: string; professional?: boolean }) => unknown
  notificationHistory?: () => unknown
  recommendedShares?: () => unknown
}

/**
 * The roads that exist. A feature that cards lead to puts its own in here when it starts:
 * `roads.getMoreLikeThis = article => openModal(…)`. A control whose road is missing isn't drawn.
 */
export const roads = shallowReactive<Roads>({})
