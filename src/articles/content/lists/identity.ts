import type { Article } from '../../types/Article'

const addresses = ['Link', 'videoUrl', 'Image'] as const

/** The same for all entries with the same content; it may have come through two streams. */
export function contentKey(article: Article): string {
  const address = addresses.find(key => article[key])
  return address ? `${address} ${article[address]}` : String(article.artid ?? article.comment)
}

export const sameArticle = (one: Article, other: Article) => contentKey(one) === contentKey(other)

const records = new WeakMap<Article, Article>()

/** Cards of shared articles are drawn from a copy. This is the record that their list holds. */
export const recordOf = <T extends Article>(shown: T) => (records.get(shown) as T | undefined) ?? shown

/** A value for a card to draw in place of its record. Nobody can change it. */
export function drawnFrom<T extends Article>(record: T, shown: T): T {
  const drawn = Object.freeze(shown)
  records.set(drawn, record)
  return drawn
}

/** Removes this record, or else the first one with the same content. Answers a function that puts it back. */
export function takeOut(list: Article[], article: Article): () => void {
  const at = list.indexOf(recordOf(article))
  const found = at >= 0 ? at : list.findIndex(entry => sameArticle(entry, article))
  if (found < 0) return () => {}
  const [taken] = list.splice(found, 1)
  return () => list.splice(found, 0, taken!)
}
