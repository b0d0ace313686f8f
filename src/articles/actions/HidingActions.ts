/*
 * Decides whether a card can be hidden, and hides it, blocks its site or leaves its stream.
 * `removeArticle` is the entry: it either hides at once or goes through `ask`, whose answer leads
 * to `hide` or `block`. Hiding takes the card out before the server has answered and brings it
 * back on failure, while blocking waits for the settings to be saved and then reloads the feed.
 * `hasRemovedArticle` lasts as long as the actions of one host.
 */
import { confirmAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import type { UserSettings } from '@/session/types/UserSettings'
import { logUser } from '@/session/usageLog'
import { updateSettings } from '@/session/UserData'
import { fillText } from '@/texts/fillText'
import { getStreamParams } from '@/ui/format/articles'
import { showToast } from '@/ui/messages/toasts'
import { isHiddenView } from '../card/facts'
import * as Articles from '../content/Articles'
import { recordOf, takeOut } from '../content/lists/identity'
import * as RSSService from '../content/RSSService'
import { openers } from '../openers'
import type { CardHost } from '../types/CardHost'
import type { CardItem } from '../types/CardItem'
import { rulesOf } from '../types/cardRules'
import { blocklist, limitSite, MAX_BLOCKLIST_ITEMS } from './blocklist'
import { oncePerArticle } from './oncePerArticle'
import { reloadFeed } from './reload'

const streamOf = ({ sid }: CardItem) => getStreamParams(sid ?? '')

/** Sites can be blocked if the user's interests found them, and the organisation didn't choose them for the stream. */
function mayBlock(article: CardItem): boolean {
  // An article whose stream isn't found has no type here, and so its site can't be blocked.
  const { filters, type } = streamOf(article) ?? {}
  const isChosenSite = filters?.domains?.some(({ domain, included }) => included && domain === article.Domain)
  const isFound = !!article.Link && (type === 'PROF' || type === 'PERS')
  // With 25 entries in the list blocking is no longer offered; the article itself can still be
  // hidden.
  return isFound && !isChosenSite && blocklist().length < MAX_BLOCKLIST_ITEMS
}

/** The organisation chooses the articles of its stream. */
function isManaged(article: CardItem): boolean {
  const { isCurated, isFeed, isTrending, type } = streamOf(article) ?? {}
  return type === 'CORP' || type === 'curated' || !!(isCurated || isTrending || isFeed)
}

export function useHidingActions(host: CardHost) {
  // Set by the first hiding, after which managed streams no longer ask. Where blocking is offered,
  // the question still comes each time.
  let hasRemovedArticle = false

  /** Whether the card has buttons to like and to hide it. */
  function showRemoveBtn(article: CardItem): boolean {
    const { bookmarked, campaignNotification, comment, Image, Link, notification, readOnly, rss, shared, suggested } =
      article
    // A campaign notice can be hidden only if it is also marked as a notification.
    if (bookmarked || shared || suggested || (campaignNotification && !notification)) return false
    if (isHiddenView(host) || !rulesOf(host).canBeHidden) return false
    // May be missing, which is accepted only for feed articles and notices. Others need a stream,
    // and one that is both mandatory and subject to approval rules hiding out; one of the two
    // alone doesn't.
    const stream = streamOf(article)
    // Only a stream can forbid hiding.
    if (!rss && !notification && (!stream || (stream.mandatory && stream.isApprovalRequired))) return false
    return !!(Link || article.videoUrl || Image || readOnly || comment)
  }

  /** Asks first where the user may want to block the whole site, or may miss the article later. */
  const removeArticle = oncePerArticle(async article => {
    // Such a notice is closed first and then hidden like the rest, without a question. A host
    // without `closeNotice` skips that step.
    if (article.notification && article.campaignNotification) await host.closeNotice?.()
    else if (!article.rss) {
      const offersBlocking = mayBlock(article)
      if (offersBlocking || (isManaged(article) && !hasRemovedArticle)) return ask(article, offersBlocking)
    }
    return hide(article)
  })

  async function ask(article: CardItem, offersBlocking: boolean) {
    const texts = langDoc.blocklist
    if (offersBlocking) logUser('blocklist__openBlocklistModal', article.Link)
    const body = offersBlocking ? texts.modalDescription__article__body : texts.modalDescription__stream__body
    // Answers with the `value` of the tapped button. The close button has none, so closing counts
    // as ignoring. `block` can come back only if its button was offered.
    const answer = await confirmAlert<'block' | 'hide'>(
      texts.modalTitle,
      fillText(body, { '[Domain]': article.Domain ?? '' }),
      [
        ...(offersBlocking
          ? [{ text: texts.buttonBlockDomain, type: 'button-link', takesAway: true, value: 'block' } as const]
          : []),
        { text: texts.buttonRemoveOne, type: 'button-primary', takesAway: true, value: 'hide' },
        { text: langDoc.sharedTerms.close, type: 'modal-close-button' },
      ],
    )
    if (answer === 'block') return block(article)
    if (!answer) return logUser('blocklist__ignoreModal', article.Link)
    logUser('blocklist__removeArticle', article.Link)
    return hide(article)
  }

  async function hide(article: CardItem) {
    // Set before the server answers, so even a hiding that fails ends the questions for managed
    // streams.
    hasRemovedArticle = true
    if (article.shared) void openers.deleteShare(article, 0, host)
    // Started but not awaited yet, so that the card can leave the list at once; the result is
    // looked at in the last step.
    const hiding = (article.rss ? RSSService : Articles).removeArticles(article)
    // The screen may have a list of its own.
    const own = host.articles?.includes(recordOf(article)) && takeOut(host.articles, article)
    // `own` is missing if the host's list didn't hold the record after `removeArticles` was
    // called; then there is nothing to bring back here.
    if (!(await hiding) && own) own()
  }

  /** Blocks the article's site; if the organisation chooses the articles, the user leaves the stream instead. */
  async function block(article: CardItem) {
    const stream = streamOf(article)
    if (stream && (stream.isCurated || article.source === 'rss')) {
      logUser('blocklist__removeStream', article.Link)
      // Leaving the stream means unchecking it in the settings; the blocklist stays as it is.
      const leave = ({ artStreams }: UserSettings) => (artStreams![article.sid!]!.checked = false)
      if (!(await updateSettings('blocklist__removeDomain', leave))) return
      // The stream just left can't stay on the screen, so the host moves to `All` before the feed
      // is reloaded.
      void host.show?.('All')
    } else {
      logUser('blocklist__removeDomain', article.Domain)
      // A limit of 0 blocks the site. If saving fails, neither the reload nor the message follows.
      if (!(await limitSite(article.Domain ?? '', 0))) return
    }
    reloadFeed(host, fillText(langDoc.card.blocked, { '[Domain]': article.Domain ?? '' }))
  }

  const openUnhideArticleModal = oncePerArticle(async article => {
    // Here the card leaves the list of the host it is shown in, and returns if the server refuses.
    // The lists are marked outdated only after success.
    const bringBack = takeOut(host.articles ?? [], article)
    if (!(await Articles.unhideArticle(article))) return bringBack()
    Articles.markOutdated()
    showToast(langDoc.card.undone, { title: langDoc.card.success })
  })

  return { showRemoveBtn, removeArticle, openUnhideArticleModal }
}
