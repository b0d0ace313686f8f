import { get } from '@/session/http'
import type { Article } from '../types/Article'

const linkTag = /<\/?a(\s[^>]*)?>/gi

/** Articles about a person, or about a company if the name is empty, without the links in their descriptions. */
export async function getResearchArticles(name: string, company: string): Promise<Article[] | undefined> {
  const articles = await get<Article[]>('/getResearchArticles', { name, company })
  if (!Array.isArray(articles)) return undefined
  return articles.map(article => ({ ...article, Description: article.Description?.replace(linkTag, '') }))
}
