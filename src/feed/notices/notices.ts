import { computed, reactive, ref } from 'vue'
import { getArticlePermissions } from '@/articles/content/permissions'
import type { CardItem } from '@/articles/types/CardItem'
import { followButtonUrl, isScreen } from '@/notifications/buttonUrl'
import { kindOf } from '@/notifications/kinds'
import type { Notification } from '@/notifications/Notification'
import * as NotificationService from '@/notifications/NotificationService'
import { get } from '@/session/http'
import { allTexts } from '@/session/LangService'
import { go } from '@/session/navigation'
import { root } from '@/session/root'
import { user } from '@/session/UserData'
import { openModal } from '@/ui/dialogs/modals'

const { current } = NotificationService

/** What the organisation has to tell: over the feed, above it or as its first card; and what is about to expire. */
export function useFeedNotices() {
  const hasExpiringRecommendedArticles = ref(!!user.settings.entTools?.hasExpiringRecommendedArticles)

  const isBanner = computed(() => current.value?.style === 'banner')
  /** The notification in force as its card, which tells its words, or shows its article. */
  const notification = computed<CardItem | undefined>(() => {
    const shown = current.value
    if (!shown || shown.style === 'modal' || shown.sysGenNotification) return undefined
    if (!isBanner.value && kindOf(shown).hasArticle)
      return reactive({ ...getArticlePermissions(NotificationService.getArticle(shown)), notification: true })
    return NotificationService.getNotice(shown)
  })

  /** News of the person's own posts come first. They don't take away what is shown already. */
  const givesWay = ref(false)

  async function loadNotification() {
    // The first steps come first.
    if (user.settings.msg?.wt === 1) return
    const found = await NotificationService.loadNotification()
    givesWay.value = root.sysGenNotification
    if (found?.sysGenNotification) root.sysGenNotification = true
    if (found?.style === 'modal') void showModal(found)
  }

  async function showModal(shown: Notification) {
    await allTexts()
    const answer = await openModal(() => import('@/notifications/NotificationModal.vue'), { notification: shown })
    if (answer === 'follow') await goToUrl(shown.buttonUrl)
    else if (answer === 'dismiss' && shown.style !== 'banner') await closeNotification()
  }

  /** Follows the button of the notification; one without a target shows the notification whole. */
  async function goToUrl(url = '') {
    await NotificationService.clickNotification()
    if (!url && current.value) return showModal(current.value)
    await followButtonUrl(url)
    if (!isScreen(url)) await loadNotification()
  }

  /** Closes the notification for good; the next one takes its place. */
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
    givesWay,
    hasExpiringRecommendedArticles,
    loadNotification,
    goToUrl,
    closeNotification,
    dismissExpiryNotification,
    goToRecommendedShares,
  }
}

export type FeedNotices = ReturnType<typeof useFeedNotices>
