import { inject, provide, type InjectionKey } from 'vue'
import { langDoc } from '@/session/LangService'
import { mainAcc, user } from '@/session/UserData'
import { useCardActions, type CardActions } from '../actions/CardActions'
import type { CardHost } from '../types/CardHost'

export interface CardList {
  host: CardHost
  actions: CardActions
  modern: boolean
}

const key: InjectionKey<CardList> = Symbol('the list of a card')

function createList(host: CardHost): CardList {
  const modern = !(host.origCard ?? user.settings.disObj?.origCard ?? true)
  return { host, modern, actions: useCardActions(host, modern) }
}

/** For the setup of a screen that lists cards. */
export function provideCards(host: CardHost): CardList {
  const list = createList(host)
  provide(key, list)
  return list
}

/** A delegate who may not publish for the account owner can only recommend. */
export const postLabel = () => (mainAcc(true) ? langDoc.controller.shareThisWeek : langDoc.controller.recommend)

export const useCardList = () => inject(key, () => createList({ list: 'feed' }), true)
