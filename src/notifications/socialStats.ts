import { get, post } from '@/session/http'
import { root } from '@/session/root'

/** Likes and comments on the user's posts since the last visit, and the notifications about them. */
interface SocialStats {
  totalLikes: number
  totalComments: number
  notifications?: { nid: string }[]
}

const getSocialStatsNotifications = () =>
  get<SocialStats>('/notification/getSocialStatsNotifications', {}, { quiet: true })

const updateViewedSocialStatsNotifications = (nids: string[]) =>
  post('/notification/updateViewedSocialStatsNotification', { nids }, { quiet: true })

const SHOWN = 10_000
const SEEN_AFTER = 5_000

/** Shows new likes and comments at the bell for a moment, and a dot until the notifications are opened. */
export async function showReactions() {
  setTimeout(() => (root.sysGenSocialNotificationStats = null), SHOWN)
  const stats = await getSocialStatsNotifications()
  if (!stats) return
  const { totalComments, totalLikes, notifications = [] } = stats
  if (totalComments + totalLikes > 0) {
    root.sysGenNotification = true
    root.sysGenSocialNotificationStats = { totalComments, totalLikes }
  }
  const seen = notifications.map(({ nid }) => nid)
  if (seen.length) setTimeout(() => void updateViewedSocialStatsNotifications(seen), SEEN_AFTER)
}
