import { langDoc } from '@/session/LangService'
import { user } from '@/session/UserData'

const RELATED = ' + MLT'

/** The stream that a card names itself after. */
export function getStreamTitle(article: { streamTitle?: string; searchType?: string; draft?: unknown }): string {
  const { streamTitle, searchType, draft } = article
  const own = streamTitle || searchType
  if (own?.endsWith(RELATED)) return langDoc.sharedTerms.relatedArticle
  // The texts of composing come after those of the first page.
  return own || (draft ? langDoc.compose.draftTitle : langDoc.compose.title) || ''
}

export const getStreamParams = (streamId: string) => user.settings.artStreams?.[streamId] ?? null

/** The organisation's own articles, the person's, or with any other choice all. */
export function filterTopArticles<T extends { fromClient?: boolean }>(articles: T[], choice: string): T[] {
  if (choice !== 'Org' && choice !== 'Your') return articles
  return articles.filter(article => !!article.fromClient === (choice === 'Org'))
}
