import { langDoc } from '@/session/LangService'
import { user } from '@/session/UserData'

const RELATED = ' + MLT'

/** The name of the stream on a card. */
export function getStreamTitle(article: { streamTitle?: string; searchType?: string; draft?: unknown }): string {
  const { streamTitle, searchType, draft } = article
  const own = streamTitle || searchType
  if (own?.endsWith(RELATED)) return langDoc.sharedTerms.relatedArticle
  // `langDoc.compose` loads after the first page.
  return own || (draft ? langDoc.compose.draftTitle : langDoc.compose.title) || ''
}

export const getStreamParams = (streamId: string) => user.settings.artStreams?.[streamId] ?? null

/** "Org" keeps the organisation's articles, "Your" the user's own, any other choice all. */
export function filterTopArticles<T extends { fromClient?: boolean }>(articles: T[], choice: string): T[] {
  if (choice !== 'Org' && choice !== 'Your') return articles
  return articles.filter(article => !!article.fromClient === (choice === 'Org'))
}
