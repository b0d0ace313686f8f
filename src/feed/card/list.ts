import { inject, onMounted, provide, type InjectionKey } from 'vue'
import { allTexts } from '@/session/LangService'
import { user } from '@/session/UserData'
import { CardActions } from '../actions/CardActions'
import type { CardHost } from './types'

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
  return { host, modern, actions: CardActions(host, modern) }
}

/** A screen that lists cards calls this in its setup, with itself as their host. */
export function provideCards(host: CardHost): CardList {
  const list = createList(host)
  provide(key, list)
  // Some states of a share are told in words that the first page doesn't wait for.
  onMounted(() => void allTexts())
  return list
}

export const useCardList = () => inject(key, () => createList({}), true)
