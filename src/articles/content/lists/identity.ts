import type { Article } from '../../types/Article'

const addresses = ['Link', 'videoUrl', 'Image'] as const

/** Whether two entries show the same content; it may have come through two streams. */
export function sameArticle(one: Article, other: Article): boolean {
  const address = addresses.find(key => one[key] || other[key])
  if (address) return one[address] === other[address]
  return one.artid === other.artid && one.comment === other.comment
}

/** Removes this record, or else the first one with the same content. Answers a function that puts it back. */
export function takeOut(list: Article[], article: Article): () => void {
  const at = list.indexOf(article)
  const found = at >= 0 ? at : list.findIndex(entry => sameArticle(entry, article))
  if (found < 0) return () => {}
  const [taken] = list.splice(found, 1)
  return () => list.splice(found, 0, taken!)
}
