import { upToDate } from '@/session/changes'
import { get, post, send, type RequestOptions } from '@/session/http'
import type { Article } from '../types/Article'
import { sameArticle, takeOut } from './lists/identity'
import { setArticlePosition } from './lists/position'
import { content } from './lists/state'
import { getArticlePermissions } from './permissions'

/** Answers whether the server saved it. */
export async function bookmarkArticle(article: Article, add: boolean, pos: number, filter: string): Promise<boolean> {
  if (!add) delete article.position
  else if (!article.position) setArticlePosition(article, pos, null, filter)
  const findLost = async () => (await includesArticle(readBookmarks, article)) === add || undefined
  return (await post('/bookmarkArticle', { article, add }, { inPassing: true, findLost })) !== undefined
}

async function readBookmarks(options?: RequestOptions): Promise<Article[] | undefined> {
  const bookmarks = await get<Article[]>('/getBookmarks', undefined, options)
  return Array.isArray(bookmarks) ? getArticlePermissions(bookmarks) : undefined
}
export const getBookmarks = () => upToDate(readBookmarks)

/** Whether the server's list has an article; nothing when it can't be loaded. */
async function includesArticle(read: typeof readBookmarks, article: Article): Promise<boolean | undefined> {
  return (await read({ quiet: true }))?.some(entry => sameArticle(entry, article))
}

/** Removes the bookmark sign wherever the feed shows the article. */
export function removeBookmarkedArticleFromStreams(article: Article) {
  for (const entry of Object.values(content.articles ?? {}).flat())
    if (sameArticle(entry, article)) delete entry.bookmarked
}

async function readHiddenArticles(options?: RequestOptions): Promise<Article[] | undefined> {
  const hidden = await get<{ clientArticle: Article }[]>('/getHiddenArticles', undefined, options)
  if (!Array.isArray(hidden)) return undefined
  // An article that was hidden from two streams is listed twice, with the same `auid`.
  return getArticlePermissions(
    hidden.map(({ clientArticle }, index) => ({ ...clientArticle, auid: `hidden-${index}` })),
  )
}
export const getHiddenArticles = () => upToDate(readHiddenArticles)

/** Answers whether the article is back. */
export async function unhideArticle(article: Article): Promise<boolean> {
  const findLost = async () => (await includesArticle(readHiddenArticles, article)) === false || undefined
  const outcome = await send('POST', '/unhideArticle', { article }, { inPassing: true, findLost })
  return outcome.kind === 'answer' && (outcome.status === 204 || outcome.body === true)
}

/**
 * Removes an article from every list at once and puts it back when the server refuses. Answers whether it was removed.
 */
export async function removeArticles(article: Article, fromServer = true): Promise<boolean> {
  const putBack = Object.values(content.articles ?? {}).map(list => takeOut(list, article))
  if (!fromServer || (await removeArticleFromServer(article))) return true
  for (const undo of putBack) undo()
  return false
}

export async function removeArticleFromServer(article: Article): Promise<boolean> {
  const { Link, videoUrl, Image, comment, artid } = article
  const link = Link || videoUrl || Image
  const body = { link, comment: link ? undefined : comment || undefined, artid: artid || undefined }
  const findLost = async () => (await includesArticle(readHiddenArticles, article)) || undefined
  return (await post('/removeArticle', body, { inPassing: true, findLost })) !== undefined
}

export function bringToFront(article: Article) {
  for (const key of ['All', article.sid ?? '']) {
    const list = content.articles?.[key]
    if (!list) continue
    takeOut(list, article)
    list.unshift(article)
  }
}
