import { toRaw } from 'vue'
import type { CardItem } from '../types/CardItem'

/** A second tap does nothing while the first is still at work on the same article. */
export function once<Rest extends unknown[]>(action: (article: CardItem, ...rest: Rest) => Promise<unknown>) {
  const atWork = new WeakSet<CardItem>()
  return async (article: CardItem, ...rest: Rest) => {
    const key = toRaw(article)
    if (atWork.has(key)) return
    atWork.add(key)
    try {
      await action(article, ...rest)
    } finally {
      atWork.delete(key)
    }
  }
}
