import type { Article } from '../../types/Article'

const addresses = ['Link', 'videoUrl', 'Image'] as const

/** The same for all entries with the same content; it may have come through two streams. */
export function contentKey(article: Article): string {
  const address = addresses.find(key => article[key])
  return address ? `${address} ${article[address]}` : `${article.artid} ${article.comment}`
}

export const sameArticle = (one: Article, other: Article) => contentKey(one) === contentKey(other)

/** Removes this record, or else the first one with the same content. Answers a function that puts it back. */
export function takeOut(list: Article[], article: Article): () => void {
  const at = list.indexOf(article)
  const found = at >= 0 ? at : list.findIndex(entry => sameArticle(entry, article))
  if (found < 0) return () => {}
  const [taken] = list.splice(found, 1)
  return () => list.splice(found, 0, taken!)
}
