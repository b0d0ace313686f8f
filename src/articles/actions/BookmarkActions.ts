/*
 * Sets and clears the bookmark and the suggestion of an article. Both change the record from
 * `recordOf` at once, then ask the server, and put the old value back if that fails. Bookmark
 * saves of all hosts go through the one queue `inOrder`, and `save` tells three outcomes apart
 * because a withdrawn article also needs an alert and a move to the feed. Suggestions don't use
 * that queue; they go through `oncePerArticle`.
 */
import { getCookie, getCurrentDomain } from '@/platform/address'
import { deployment } from '@/platform/deployment'
import { local } from '@/platform/storage'
import { changesInTurn } from '@/session/acts'
import { showAlert } from '@/session/alerts'
import { asChange } from '@/session/changes'
import { langDoc } from '@/session/LangService'
import { lateNews } from '@/session/lateNews'
import { go } from '@/session/navigation'
import { getDelegateInfo, isDelegate } from '@/session/UserData'
import { isExpired } from '../card/facts'
import * as Articles from '../content/Articles'
import { cleanArticleObj } from '../content/cleanArticleObj'
import * as feedback from '../content/feedback'
import { recordOf, takeOut } from '../content/lists/identity'
import type { CardHost } from '../types/CardHost'
import type { CardItem } from '../types/CardItem'
import { oncePerArticle } from './oncePerArticle'
import { articleIsUnscheduled } from './withdrawn'

const YEAR = 365 * 86_400

/** Tells where to find bookmarks, the first time only. */
function showBookmarkAlert() {
  if (deployment.app ? local.get('bm') : getCookie('bm')) return
  if (deployment.app) local.set('bm', 'true')
  else document.cookie = `bm=true; domain=${getCurrentDomain()}; path=/; max-age=${YEAR}; samesite=lax`
  const { bookmarkAlert, bookmarked, btnOk } = langDoc.controller
  void showAlert(bookmarkAlert, btnOk, bookmarked)
}

/** One after the other, so that the last one counts. */
const inOrder = changesInTurn((act: () => Promise<'saved' | 'withdrawn' | 'failed'>) => act())

export function useBookmarkActions(host: CardHost) {
  async function bookmarkArticle(article: CardItem, position: number, add: boolean) {
    const record = recordOf(article)
    const before = record.bookmarked
    // The record changes before the first wait, so a second equal tap ends here. The comparison is
    // strict: `undefined` differs from `false`, and a removal then still goes to the server.
    if (before === add) return
    if (add && isExpired(article)) return showAlert(langDoc.service.expiredDateBookMark)
    const news = lateNews()
    record.bookmarked = add
    const bringBack = takeOut(!add && host.view === 'Bookmarks' ? (host.articles ?? []) : [], article)
    // Copied before the save waits in the queue, so it keeps this tap's value even if a later tap
    // changes the record.
    const copy = { ...cleanArticleObj(article), bookmarked: add, comment: article.comment }

    async function save() {
      const isWithdrawn = await articleIsUnscheduled(article)
      // Neither true nor false means that it couldn't be found out, which counts as a failure.
      if (isWithdrawn !== false) return isWithdrawn ? 'withdrawn' : 'failed'
      return (await Articles.bookmarkArticle(copy, add, position, host.filter ?? '')) ? 'saved' : 'failed'
    }
    const outcome = await asChange(() => inOrder(save))
    // A later tap may have changed the record meanwhile. After `true` and then `false`, a failing
    // first save finds `false` and leaves it.
    const isLatest = record.bookmarked === add
    if (outcome === 'saved') {
      if (isLatest && !add) Articles.removeBookmarkedArticleFromStreams(article)
      return news(showBookmarkAlert)
    }
    bringBack()
    if (isLatest) record.bookmarked = before
    if (outcome === 'failed') return
    await showAlert(langDoc.controller.noArticleFound)
    return go('main.articles', {}, true)
  }

  const suggestArticle = oncePerArticle(async article => {
    const record = recordOf(article)
    const before = record.suggested
    record.suggested = true
    // The server gets the value from before the tap, as the record already says `true`; `auid` is
    // left out.
    const { auid: _, ...copy } = cleanArticleObj({ ...article, suggested: before })
    const sent = await feedback.suggestArticle({
      ...copy,
      ...(isDelegate() && { delegateEmail: getDelegateInfo().email }),
      ...(article.shared && { shared: true }),
    })
    if (!sent) record.suggested = before
  })

  return { bookmarkArticle, suggestArticle }
}
