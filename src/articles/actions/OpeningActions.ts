/*
 * Carries out what a tap on a card opens: the article's page, its pictures, its video or its full
 * comment. Addresses come from `openedAddress` and `readingAddress`, and taps are logged along the
 * way. Video and comment state is kept on the record from `recordOf`, not on the card passed in.
 * `modern` changes both the address and what happens with a long comment.
 */
import { shallowRef } from 'vue'
import { outsideAddress } from '@/platform/address'
import { deployment } from '@/platform/deployment'
import { device } from '@/platform/device'
import { showAlert } from '@/session/alerts'
import { post } from '@/session/http'
import { langDoc } from '@/session/LangService'
import { logUser } from '@/session/usageLog'
import { user } from '@/session/UserData'
import { openModal } from '@/ui/dialogs/modals'
import { loadExternalWin } from '@/ui/externalLinks'
import { commentMarkup, onlyReads, overflows } from '../card/comments'
import { isReadOnly } from '../card/facts'
import { loadVideo } from '../card/lazyParts'
import { recordOf } from '../content/lists/identity'
import { openers } from '../openers'
import type { CardHost } from '../types/CardHost'
import type { CardItem } from '../types/CardItem'
import { rulesOf } from '../types/cardRules'
import { openedAddress, readingAddress } from './addresses'

/**
 * Sent for articles that can only be read; taps on other articles are logged but not reported
 * here.
 */
const markArticleRead = ({ sid, Link, Image, video }: CardItem) =>
  post('/readArticle', { article: { sid, Link, Image, video } }, { quiet: true })

/** Networks whose videos play only on their own pages. */
const playsOutside = ['twitter', 'facebook', 'instagram']

/** On some phones the images page of the service can't be reached. */
const showsImagesItself = () =>
  device.platform === 'ios' && (deployment.bbAccessServerURLs.includes(deployment.serverURL) || !!user.settings.isDev)

export function useOpeningActions(host: CardHost, modern: boolean) {
  /** Address of the video that is playing in this list. */
  const playing = shallowRef<string>()

  const addressOf = (article: CardItem) => outsideAddress(openedAddress(article, modern))

  function logArticleClick(article: CardItem) {
    if (isReadOnly(article)) void markArticleRead(article)
    // Without a link the card stands for its pictures, so these are logged, and on some devices
    // shown in a dialog instead of a page.
    if (article.Link) logUser('articleLinkClick', article.Link)
    else {
      logUser('articleImageClick', article.Images)
      if (showsImagesItself()) return openImageModal(article)
    }
    return loadExternalWin(addressOf(article))
  }

  const openImageModal = (article: CardItem) =>
    openModal(() => import('@/ui/dialogs/ImageModal.vue'), { images: article.Images ?? [], title: article.Title })

  function openArticle(article: CardItem) {
    // Not awaited, so a notice is handled without waiting for the page or dialog to open.
    void logArticleClick(article)
    if (article.nid) openers.clickNotification(article)
  }

  /** Opens an article that can only be read. */
  async function readArticle(article: CardItem) {
    const address = readingAddress(article)
    // Opened before the wait, so the page doesn't depend on how long marking the article as read
    // takes.
    const opened = loadExternalWin(address)
    await markArticleRead(article)
    logUser('articleLinkClick', address)
    return opened
  }

  async function playPauseVideo(card: CardItem) {
    const article = recordOf(card)
    logUser('articleVideoClick', article.videoUrl)
    if (playsOutside.includes(article.source ?? '')) {
      // Makes sure that no player stays open on the card while the video plays elsewhere.
      article.showVideo = false
      return loadExternalWin(article.videoUrl)
    }
    // The player is loaded only when it is about to be shown; hiding it needs no wait.
    if (!article.showVideo) await loadVideo()
    article.showVideo = !article.showVideo
  }

  function toggleComment(card: CardItem) {
    const article = recordOf(card)
    article.commentBox = !article.commentBox
  }

  /** A tap on a comment: if it is longer than the card shows, the user can edit or read all of it. */
  function openComment(article: CardItem, position: number, event: Event) {
    // A link inside the comment keeps its own effect, and a comment that fits has nothing more to
    // show. In both cases the event is left untouched.
    if ((event.target as Element).closest('a') || !overflows(article)) return
    event.preventDefault()
    // Editing needs a user who may do more than read and a list that isn't at the `published`
    // stage. Otherwise the comment is shown in full, except on the modern card, where nothing
    // opens from here.
    if (!onlyReads(article) && rulesOf(host).stage !== 'published')
      return openers.openShareTools(article, { type: '', position }, host)
    if (!modern)
      return showAlert(commentMarkup(article, host, true), langDoc.sharedTerms.close, langDoc.intro.fullComment)
  }

  return { playing, addressOf, openArticle, readArticle, playPauseVideo, toggleComment, openComment }
}
