import { inject, provide, type InjectionKey } from 'vue'
import { langDoc } from '@/session/LangService'
import { mainAcc, user } from '@/session/UserData'
import { useCardActions, type CardActions } from '../actions/CardActions'
import type { CardHost } from '../types/CardHost'

/** What the cards of one list share: their screen, what one can do on them, and their layout. */
export interface CardList {
  host: CardHost
  actions: CardActions
  modern: boolean
  /** The `auid` of the card that had the focus last. */
  focused?: string
}

const key: InjectionKey<CardList> = Symbol('the list of a card')

function createList(host: CardHost): CardList {
  const modern = !(host.origCard ?? user.settings.disObj?.origCard ?? true)
  return { host, modern, actions: useCardActions(host, modern) }
}

/** A screen that lists cards calls this in its setup, with what they are told. */
export function provideCards(host: CardHost): CardList {
  const list = createList(host)
  provide(key, list)
  return list
}

/** What one does with an article: somebody who acts for an owner can only recommend it, unless they decide there. */
export const postLabel = () => (mainAcc(true) ? langDoc.controller.shareThisWeek : langDoc.controller.recommend)

export const useCardList = () => inject(key, () => createList({ list: 'feed' }), true)
