import { getCookie, getCurrentDomain } from '@/platform/address'
import { deployment } from '@/platform/deployment'
import { local } from '@/platform/storage'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { go } from '@/session/navigation'
import { getDelegateInfo, isDelegate } from '@/session/UserData'
import { isExpired } from '../card/facts'
import * as Articles from '../content/Articles'
import { cleanArticleObj } from '../content/cleanArticleObj'
import * as feedback from '../content/feedback'
import { recordOf, takeOut } from '../content/lists/identity'
import type { CardHost } from '../types/CardHost'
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

export function useBookmarkActions(host: CardHost) {
  const bookmarkArticle = oncePerArticle(async (article, position: number, add: boolean) => {
    if (add && isExpired(article)) return showAlert(langDoc.service.expiredDateBookMark)
    const record = recordOf(article)
    const before = record.bookmarked
    record.bookmarked = add

    const withdrawn = await articleIsUnscheduled(article)
    if (withdrawn !== false) {
      record.bookmarked = before
      if (!withdrawn) return
      await showAlert(langDoc.controller.noArticleFound)
      return go('main.articles', {}, true)
    }

    const bringBack = takeOut(!add && host.view === 'Bookmarks' ? (host.articles ?? []) : [], article)
    const copy = { ...cleanArticleObj(article), bookmarked: add, comment: article.comment }
    if (await Articles.bookmarkArticle(copy, add, position, host.filter ?? '')) {
      if (!add) Articles.removeBookmarkedArticleFromStreams(article)
      showBookmarkAlert()
    } else {
      record.bookmarked = before
      bringBack()
    }
  })

  const suggestArticle = oncePerArticle(async article => {
    const record = recordOf(article)
    const before = record.suggested
    record.suggested = true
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
