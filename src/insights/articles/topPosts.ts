import { getBookmarks } from '@/articles/content/bookmarks'
import { getArticlePermissions } from '@/articles/content/permissions'
import type { Article } from '@/articles/types/Article'
import { get } from '@/session/http'
import { reportRange } from '@/session/UserData'
import { haveShares, scheduled } from '@/shares/ShareArticleService'
import type { DateValue } from '@/ui/format/dates'
import type { TopArticle } from '../records'
import { buildQueryParams, getMoreLikeThis } from '../Stats'

/** The last loaded list: `MoreLikeThis` takes a post from it by its place. */
let topPosts: TopArticle[] = []

/** The most successful posts of the organisation and of the user. One that is scheduled again is that share. */
export async function getTopPosts(start: DateValue, end: DateValue): Promise<TopArticle[] | undefined> {
  const [hasShares, bookmarks, rows] = await Promise.all([
    haveShares(),
    getBookmarks(),
    get<TopArticle[]>('/getTopArticles', buildQueryParams(start, end)),
  ])
  if (!hasShares || !bookmarks || !Array.isArray(rows)) return undefined
  const marked = new Set(bookmarks.map(({ Link }) => Link))
  const planned = new Map(scheduled.value.map((share: TopArticle) => [share.groupId, share]))
  topPosts = rows.map(row => {
    const share = row.fromClient && row.groupId ? planned.get(row.groupId) : undefined
    return { ...row, ...share, ...figuresOf(row), bookmarked: marked.has(row.Link) }
  })
  return getArticlePermissions(topPosts)
}

const figuresOf = ({ auid, clicks, fromClient, statistics, totalComments, totalLikes }: TopArticle) => ({
  auid,
  clicks,
  fromClient,
  statistics,
  totalComments,
  totalLikes,
})

export async function getMoreLikeTopPost(position: number): Promise<Article[] | undefined> {
  const posts = topPosts.length ? topPosts : await getTopPosts(reportRange.chartStartDate, reportRange.chartEndDate)
  const article = posts?.[position]
  return article ? getMoreLikeThis(article) : posts && []
}
