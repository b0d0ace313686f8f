import type { CardHost } from './types/CardHost'
import type { CardItem } from './types/CardItem'

/**
 * The button that was pressed to share: "week" the share button, "edit" the one beside it, "" either of them in lists
 * of shares.
 */
export interface Opener {
  type: 'week' | 'edit' | ''
  position: number
  /** The name under which its unsaved words are kept, if the card doesn't tell it any more. */
  keptAs?: string
}

type CardAction = (article: CardItem, position: number, host: CardHost) => unknown

/** What cards and their lists open in other features. */
export interface Openers {
  /** Loads the code of the share tools early, so that they open at once. */
  fetchShareTools: () => Promise<unknown>
  openShareTools: (article: CardItem, opener: Opener, host: CardHost, toSeveralOwners?: boolean) => unknown
  /** Offers to go to the schedule, where each network has a share of its own. */
  networkSuggestedAlert: (article: CardItem) => unknown
  scheduleRecommended: CardAction
  deleteShare: CardAction
  duplicateShare: CardAction
  removeWebShares: CardAction
  /** By e-mail, or with "copyLink" by a short link. */
  deviceShare: (article: CardItem, position: number, host: CardHost, kind?: 'copyLink') => unknown
  SMSShare: CardAction
  getMoreLikeThis: (article: CardItem) => unknown
  /** The name of a contact; nothing if the user doesn't have them any more. */
  nameOfContact: (id: string) => Promise<string | undefined>
  /** Shows which pages of a shared document were read. */
  getPdfPerformance: (article: CardItem) => unknown
  /** Tells the service that a notice was opened. */
  clickNotification: (notice: Pick<CardItem, 'nid'>) => unknown
  /** Opens the list of streams, or the page of one stream, perhaps with interests to add. */
  streamConfig: (opened?: { title?: string; professional?: boolean; terms?: string[] }) => unknown
}

/** Filled at the start by the shell; each function loads its feature when it is first called. */
export const openers = {} as Openers
