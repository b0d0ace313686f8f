import { computed, reactive, ref } from 'vue'
import { loadPart } from '@/articles/card/lazyParts'
import { getArticlePermissions } from '@/articles/content/permissions'
import type { CardItem } from '@/articles/types/CardItem'
import { followButtonUrl } from '@/notifications/buttonUrl'
import { actionOf, kindOf } from '@/notifications/kinds'
import type { Notification } from '@/notifications/Notification'
import * as NotificationService from '@/notifications/NotificationService'
import { fetchPatiently } from '@/platform/connection/connection'
import { get } from '@/session/http'
import { allTexts } from '@/session/LangService'
import { go, notePage } from '@/session/navigation'
import { root } from '@/session/root'
import { user } from '@/session/UserData'
import { allClosed, openModal } from '@/ui/dialogs/modals'
import { lazyPart } from '@/ui/lazyPart'

const { current } = NotificationService

/** Loaded with the first notice. */
export const FeedNotices = lazyPart(() => import('./FeedNotices.vue'))

/** Without a ring over the page: the user may be writing. */
const loadModal = () => fetchPatiently(() => import('@/notifications/NotificationModal.vue'))

/** Notifications of the organisation, and the notice about recommended articles that expire. */
export function useFeedNotices() {
  const hasExpiringRecommendedArticles = ref(!!user.settings.entTools?.hasExpiringRecommendedArticles)

  const isBanner = computed(() => current.value?.style === 'banner')
  /** The current notification as a card with its text or its article. */
  const notification = computed<CardItem | undefined>(() => {
    const shown = current.value
    if (!shown || shown.style === 'modal' || shown.sysGenNotification) return undefined
    if (!isBanner.value && kindOf(shown).hasArticle)
      return reactive({ ...getArticlePermissions(NotificationService.getArticle(shown)), notification: true })
    return NotificationService.getNotice(shown)
  })

  /** News about the user's own posts come first, but don't remove a notice that is already shown. */
  const newsComeFirst = ref(false)

  async function loadNotification() {
    // During the first visit there are no notifications.
    if (user.settings.msg?.wt === 1) return
    const found = await NotificationService.loadNotification()
    // The cards wait for this, so that the notice doesn't push them down.
    if (found) await loadPart(FeedNotices)
    newsComeFirst.value = root.sysGenNotification
    if (found?.sysGenNotification) root.sysGenNotification = true
    if (found?.style === 'modal') void showModal(found)
  }

  async function showModal(shown: Notification) {
    const isHere = notePage()
    const [{ default: NotificationModal }] = await Promise.all([loadModal(), allTexts()])
    await allClosed()
    if (!isHere()) return
    const answer = await openModal(NotificationModal, { notification: shown })
    if (answer === 'follow') await follow(() => actionOf(shown)?.open())
    else if (answer === 'dismiss' && shown.style !== 'banner') await closeNotification()
  }

  /** Does what a button of the notification promises, and then shows the next one if the user is still here. */
  async function follow(open: () => unknown) {
    void NotificationService.clickNotification()
    const isHere = notePage()
    await open()
    if (isHere()) await loadNotification()
  }

  /** The button in the feed. Without an address, the notification opens in a dialog. */
  function goToUrl(url = '') {
    if (url || !current.value) return follow(() => followButtonUrl(url))
    void NotificationService.clickNotification()
    return showModal(current.value)
  }

  /** Closes the notification for good and loads the next one. */
  async function closeNotification() {
    if (await NotificationService.closeNotification()) await loadNotification()
  }

  function dismissExpiryNotification() {
    hasExpiringRecommendedArticles.value = false
    if (user.settings.entTools) user.settings.entTools.hasExpiringRecommendedArticles = false
    return get('/dismissExpiryNotification')
  }

  function goToRecommendedShares() {
    void dismissExpiryNotification()
    return go('main.shares.recommended')
  }

  return {
    isBanner,
    notification,
    newsComeFirst,
    hasExpiringRecommendedArticles,
    loadNotification,
    goToUrl,
    closeNotification,
    dismissExpiryNotification,
    goToRecommendedShares,
  }
}

export type FeedNotices = ReturnType<typeof useFeedNotices>
