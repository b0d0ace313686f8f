import { toRaw } from 'vue'
import { asAct } from '@/session/acts'
import { recordOf } from '../content/lists/identity'
import type { CardItem } from '../types/CardItem'

/** Ignores a call for an article while an earlier one for it is still running. */
export function oncePerArticle<Rest extends unknown[]>(action: (article: CardItem, ...rest: Rest) => Promise<unknown>) {
  const atWork = new WeakSet<CardItem>()
  return async (article: CardItem, ...rest: Rest) => {
    const key = toRaw(recordOf(article))
    if (atWork.has(key)) return
    atWork.add(key)
    try {
      await asAct(action(article, ...rest))
    } finally {
      atWork.delete(key)
    }
  }
}
