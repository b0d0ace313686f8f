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
import { takeOut } from '../content/lists/identity'
import * as RSSService from '../content/RSSService'
import { openers } from '../openers'
import type { CardHost } from '../types/CardHost'
import type { CardItem } from '../types/CardItem'
import { rulesOf } from '../types/cardRules'
import { blocklist, limitSite, MAX_BLOCKLIST_ITEMS } from './blocklist'
import { once } from './guards'
import { reloadFeed } from './reload'

const streamOf = ({ sid }: CardItem) => getStreamParams(sid ?? '')

/** It was found by the person's interests, on a site that the organisation doesn't insist on. */
function mayBlock(article: CardItem): boolean {
  const { filters, type } = streamOf(article) ?? {}
  const insisted = filters?.domains?.some(({ domain, included }) => included && domain === article.Domain)
  return !!article.Link && (type === 'PROF' || type === 'PERS') && !insisted && blocklist().length < MAX_BLOCKLIST_ITEMS
}

/** The organisation fills its stream. */
function isManaged(article: CardItem): boolean {
  const { isCurated, isFeed, isTrending, type } = streamOf(article) ?? {}
  return type === 'CORP' || type === 'curated' || !!(isCurated || isTrending || isFeed)
}

/** Hiding articles, blocking where they come from, and bringing them back. */
export function useHidingActions(host: CardHost) {
  let hasRemovedArticle = false

  /** The card takes likes, and can be hidden. */
  function showRemoveBtn(article: CardItem): boolean {
    const { bookmarked, campaignNotification, comment, Image, Link, notification, readOnly, rss, shared, suggested } =
      article
    if (bookmarked || shared || suggested || (campaignNotification && !notification)) return false
    if (isHiddenView(host) || !rulesOf(host).canBeHidden) return false
    const stream = streamOf(article)
    // What came by no stream isn't bound by one.
    if (!rss && !notification && (!stream || (stream.mandatory && stream.isApprovalRequired))) return false
    return !!(Link || article.videoUrl || Image || readOnly || comment)
  }

  /** Hides an article. Where somebody may mean its whole source, or may miss the article later, it asks first. */
  const removeArticle = once(async article => {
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
    hasRemovedArticle = true
    if (article.shared) void openers.deleteShare(article, 0, host)
    const hiding = (article.rss ? RSSService : Articles).removeArticles(article)
    // A list that only its screen holds.
    const own = host.articles?.includes(article) && takeOut(host.articles, article)
    if (!(await hiding) && own) own()
  }

  /** Blocks the site of an article; of a stream that the organisation fills, the person leaves the stream instead. */
  async function block(article: CardItem) {
    const stream = streamOf(article)
    if (stream && (stream.isCurated || article.source === 'rss')) {
      logUser('blocklist__removeStream', article.Link)
      const leave = ({ artStreams }: UserSettings) => (artStreams![article.sid!]!.checked = false)
      if (!(await updateSettings('blocklist__removeDomain', leave))) return
      void host.show?.('All')
    } else {
      logUser('blocklist__removeDomain', article.Domain)
      if (!(await limitSite(article.Domain ?? '', 0))) return
    }
    reloadFeed(host, fillText(langDoc.card.blocked, { '[Domain]': article.Domain ?? '' }))
  }

  const openUnhideArticleModal = once(async article => {
    const bringBack = takeOut(host.articles ?? [], article)
    if (await Articles.unhideArticle(article)) showToast(langDoc.card.undone, { title: langDoc.card.success })
    else bringBack()
  })

  return { showRemoveBtn, removeArticle, openUnhideArticleModal }
}
