import type { Article } from '../../../src/articles/types/Article'
import { termsKey } from '../../../src/interests/termsKey'
import type { Stream } from '../../../src/session/types/Stream'
import { libraryAt } from '../../sample/articles/library'
import type { Call } from '../../world'
import { chosenLists, termLists } from '../people/termLists'

export const libraryFor = (c: Call) => libraryAt(new URL(c.req.url).origin)

const topicsOf = ({ Content }: Article) => Content?.toLowerCase().split(', ') ?? []

/** What a stream holds. One that follows interests begins with what is about them, if need be found elsewhere. */
export function articlesOf(c: Call, { lang, searchType, sid, title, type }: Stream): Article[] {
  const library = libraryFor(c)
  const own = library.filter(article => article.sid === sid)
  const key = termsKey({ lang, type })
  // The samples are what their first interests have found.
  if (!chosenLists(c).has(key)) return own
  const terms = new Set(termLists(c)[key]?.map(([text]) => text.toLowerCase()))
  const isAbout = (article: Article) => topicsOf(article).some(topic => terms.has(topic))

  const covered = new Set(own.flatMap(topicsOf))
  const isNew = (article: Article) => topicsOf(article).some(topic => terms.has(topic) && !covered.has(topic))
  const found = library
    .filter(article => !article.artid && article.lang === lang && article.sid !== sid && isNew(article))
    .map(article => ({
      ...article,
      auid: `${sid}-${article.auid}`,
      sid,
      searchType,
      source: undefined,
      streamTitle: title,
      streamType: type,
    }))
  const wanted = [...own.filter(isAbout), ...found]
  wanted.sort((a, b) => String(b.CreatedOn).localeCompare(String(a.CreatedOn)))
  return wanted.length ? [...wanted, ...own.filter(article => !isAbout(article))] : []
}
