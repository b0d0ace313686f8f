import type { Article } from '../../../src/articles/types/Article'
import { termsKey } from '../../../src/interests/termsKey'
import type { Stream } from '../../../src/session/types/Stream'
import { libraryAt } from '../../sample/articles/library'
import type { Call } from '../../world'
import { termLists } from '../people/termLists'

export const libraryFor = (c: Call) => libraryAt(new URL(c.req.url).origin)

const topicsOf = ({ Content }: Article) => Content?.toLowerCase().split(', ') ?? []

/** What a stream holds. One that follows interests looks elsewhere for those that nothing of its own is about. */
export function articlesOf(c: Call, { lang, searchType, sid, title, type }: Stream): Article[] {
  const library = libraryFor(c)
  const own = library.filter(article => article.sid === sid)
  if (type !== 'PROF' && type !== 'PERS') return own
  const covered = new Set(own.flatMap(topicsOf))
  const terms = (termLists(c)[termsKey({ lang, type })] ?? []).map(([text]) => text.toLowerCase())
  const wanted = new Set(terms.filter(term => !covered.has(term)))
  const found = library.filter(
    article => !article.artid && article.lang === lang && topicsOf(article).some(topic => wanted.has(topic)),
  )
  const taken = { sid, searchType, source: undefined, streamTitle: title, streamType: type }
  const all = [...own, ...found.map(article => ({ ...article, ...taken, auid: `${sid}-${article.auid}` }))]
  return all.sort((a, b) => String(b.CreatedOn).localeCompare(String(a.CreatedOn)))
}
