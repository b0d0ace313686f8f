import type { CardHost } from './types/CardHost'
import type { CardItem } from './types/CardItem'

/** The button from which somebody shares: "week" the share button, "edit" the one beside it, "" in lists of shares. */
export interface Opener {
  type: 'week' | 'edit' | ''
  position: number
}

type CardAction = (article: CardItem, position: number, host: CardHost) => unknown

/** What cards, and the lists around them, open in the features above. */
export interface Openers {
  /** Fetches the code of the share tools early, so that they open at once. */
  fetchShareTools: () => Promise<unknown>
  openShareTools: (article: CardItem, opener: Opener, host: CardHost, toSeveralOwners?: boolean) => unknown
  /** Asks whether to go to the schedule, where each network has a share of its own. */
  networkSuggestedAlert: (article: CardItem) => unknown
  scheduleRecommended: CardAction
  deleteShare: CardAction
  duplicateShare: CardAction
  removeWebShares: CardAction
  /** By e-mail, or with "copyLink" as a short link. */
  deviceShare: (article: CardItem, position: number, host: CardHost, kind?: 'copyLink') => unknown
  SMSShare: CardAction
  getMoreLikeThis: (article: CardItem) => unknown
  /** Which pages of a published document were read. */
  getPdfPerformance: (article: CardItem) => unknown
  /** Tells the service that a notice was opened. */
  clickNotification: (notice: Pick<CardItem, 'nid'>) => unknown
  /** The user's streams: their list, or the page of one of them, perhaps with interests to add. */
  streamConfig: (opened?: { title?: string; professional?: boolean; terms?: string[] }) => unknown
}

/** The shell fills it at the start, with functions that load each feature when it is first used. */
export const openers = {} as Openers
