/*
 * Loads the top posts, marks those that the user has bookmarked, and finds articles similar to one
 * of them. The marked rows stay in a variable of the module, shared by all callers, so that a
 * later request can name a post by its position alone.
 */
import { getBookmarks } from '@/articles/content/bookmarks'
import { getArticlePermissions } from '@/articles/content/permissions'
import type { Article } from '@/articles/types/Article'
import { get } from '@/session/http'
import { reportRange } from '@/session/UserData'
import type { DateValue } from '@/ui/format/dates'
import type { TopArticle } from '../records'
import { buildQueryParams, getMoreLikeThis } from '../Stats'

/** The last loaded list: `MoreLikeThis` takes a post from it by its place. */
let topPosts: TopArticle[] = []

/** The most successful posts of the organisation and of the user. */
export async function getTopPosts(start: DateValue, end: DateValue): Promise<TopArticle[] | undefined> {
  const [bookmarks, rows] = await Promise.all([
    getBookmarks(),
    get<TopArticle[]>('/getTopArticles', buildQueryParams(start, end)),
  ])
  // Both answers are needed. On a failure the list loaded before stays in place.
  if (!bookmarks || !Array.isArray(rows)) return undefined
  // Bookmarks are matched by `Link`, and the set saves searching them again for every row.
  const marked = new Set(bookmarks.map(({ Link }) => Link))
  topPosts = rows.map(row => ({ ...row, bookmarked: marked.has(row.Link) }))
  return getArticlePermissions(topPosts)
}

/**
 * `position` counts in the order of the server's rows, not in a filtered or sorted view. An empty
 * store is filled first, for the report's current days.
 */
export async function getMoreLikeTopPost(position: number): Promise<Article[] | undefined> {
  const posts = topPosts.length ? topPosts : await getTopPosts(reportRange.chartStartDate, reportRange.chartEndDate)
  const article = posts?.[position]
  // An undefined result means that the posts couldn't be loaded, an empty list that none is at
  // this position.
  return article ? getMoreLikeThis(article) : posts && []
}
