import { shallowReactive } from 'vue'
import type { CardHost } from './types/CardHost'
import type { CardItem } from './types/CardItem'

/** The button from which somebody shares: "week" the share button, "edit" the one beside it, "" in lists of shares. */
export interface Opener {
  type: 'week' | 'edit' | ''
  position: number
}

type CardAction = (article: CardItem, position: number, host: CardHost) => unknown

/** What cards, and the lists around them, lead to in the features above; undefined: still to be built. */
export interface Openers {
  /** Fetches the code of the share tools, before anybody asks for them. */
  fetchShareTools: () => Promise<unknown>
  openShareTools:
    ((article: CardItem, opener: Opener, host: CardHost, toSeveralOwners?: boolean) => unknown) | undefined
  /** Asks whether to go to the schedule, where each network has a share of its own. */
  networkSuggestedAlert: ((article: CardItem) => unknown) | undefined
  scheduleRecommended: CardAction | undefined
  deleteShare: CardAction | undefined
  duplicateShare: CardAction | undefined
  removeWebShares: CardAction | undefined
  /** By e-mail, or with "copyLink" as a short link. */
  deviceShare: ((article: CardItem, position: number, host: CardHost, kind?: 'copyLink') => unknown) | undefined
  SMSShare: CardAction | undefined
  getMoreLikeThis: ((article: CardItem) => unknown) | undefined
  /** Which pages of a published document were read. */
  getPdfPerformance: ((article: CardItem) => unknown) | undefined
  /** Tells the service that a notice was opened. */
  clickNotification: ((article: CardItem) => unknown) | undefined
  /**
   * The configuration of the person's streams: the page of one of them, the professional one, perhaps with interests to
   * add, or their list.
   */
  streamConfig: ((opened?: { title?: string; professional?: boolean; terms?: string[] }) => unknown) | undefined
}

/** The shell hands over what there is. A control that would lead nowhere isn't drawn. */
export const openers = shallowReactive({} as Openers)
