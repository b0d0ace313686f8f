import type { Article } from '../../types/Article'

const addresses = ['Link', 'videoUrl', 'Image'] as const

/** Says whether two entries show the same content, which may have come by two streams. */
export function sameArticle(one: Article, other: Article): boolean {
  const address = addresses.find(key => one[key] || other[key])
  if (address) return one[address] === other[address]
  return one.artid === other.artid && one.comment === other.comment
}

/**
 * Takes an article out of a list: this very record, else the first with the same content. Answers how to put it back.
 */
export function takeOut(list: Article[], article: Article): () => void {
  const at = list.indexOf(article)
  const found = at >= 0 ? at : list.findIndex(entry => sameArticle(entry, article))
  if (found < 0) return () => {}
  const [taken] = list.splice(found, 1)
  return () => list.splice(found, 0, taken!)
}
